#include "text/SecXmlDocument.h"

#include "text/Blowfish.h"

static std::string& key()
{
    static std::string setting = "qwkpm@lanternup@setwin@data@htm@";
    return setting;
}

static long lengthOf(FILE* file)
{
    fseek(file, 0, SEEK_END);
    const long length = ftell(file);
    rewind(file);
    return length;
}

// Up to the first zero, which fills the last enciphered block; every line end becomes "\n".
static std::string plainText(const std::vector<unsigned char>& bytes)
{
    std::string text;
    for (auto at = bytes.begin(); at != bytes.end() && *at; ++at) {
        if (*at != '\r')
            text += static_cast<char>(*at);
        else if (at + 1 == bytes.end() || at[1] != '\n')
            text += '\n';
    }
    return text;
}

void TiSecXmlDocument::SetKey(const std::string& setting) { key() = setting; }

bool TiSecXmlDocument::Fail(int error)
{
    ClearError(); // only the first one would count
    SetError(error, nullptr, nullptr, TIXML_ENCODING_UNKNOWN);
    return false;
}

bool TiSecXmlDocument::LoadSecFile(const char* fileName, TiXmlEncoding encoding)
{
    const std::string name = fileName;
    value = name;
    const bool plain = name.substr(name.rfind('.') + 1) == "xml" && name != "xml";
    FILE* const file = _fsopen(fileName, "rb", _SH_DENYNO);
    if (!file)
        return Fail(TIXML_ERROR_OPENING_FILE);
    const bool loaded = plain ? LoadFile(file, encoding) : LoadSecFile(file, encoding);
    fclose(file);
    return loaded;
}

bool TiSecXmlDocument::LoadSecFile(FILE* file, TiXmlEncoding encoding)
{
    if (!file)
        return Fail(TIXML_ERROR_OPENING_FILE);
    Clear();
    location.Clear();
    const long length = lengthOf(file);
    if (length <= 0)
        return Fail(TIXML_ERROR_DOCUMENT_EMPTY);
    std::vector<unsigned char> bytes(length);
    if (fread(bytes.data(), 1, length, file) != bytes.size())
        return Fail(TIXML_ERROR_OPENING_FILE);

    std::string secret = key();
    CZamBlowfish cipher(reinterpret_cast<unsigned char*>(secret.data()), static_cast<short>(secret.size()));
    cipher.Decrypt(bytes.data(), static_cast<unsigned int>(length / 8 * 8)); // what is short of a block is plain
    Parse(plainText(bytes).c_str(), nullptr, encoding);
    return !Error();
}
