// A folder of a test's own, gone with it.
#pragma once

#include "framework.h"

#include <filesystem>
#include <fstream>
#include <sstream>
#include <string>
#include <unistd.h>

class ScratchFolder
{
public:
    ScratchFolder()
    {
        std::string name = (std::filesystem::temp_directory_path() / "test-XXXXXX").string();
        m_folder = mkdtemp(name.data());
    }
    ~ScratchFolder() { std::filesystem::remove_all(m_folder); }
    ScratchFolder(const ScratchFolder&) = delete;
    ScratchFolder& operator=(const ScratchFolder&) = delete;

    CString operator/(const char* name) const { return (m_folder + "/" + name).c_str(); }

    // The bytes as they stand on the disk; the name is the machine's.
    std::string Read(const char* name) const { return BytesOf(m_folder + "/" + name); }
    static std::string BytesOf(const std::string& file)
    {
        std::stringstream text;
        text << std::ifstream(file, std::ios::binary).rdbuf();
        return text.str();
    }
    void Write(const char* name, const std::string& bytes) const
    {
        std::ofstream(m_folder + "/" + name, std::ios::binary) << bytes;
    }

private:
    std::string m_folder;
};
