#include "Page.h"

static std::vector<const Page*>& pages()
{
    static std::vector<const Page*> all;
    return all;
}

Page::Page(const char* name_, const char* title_, CWnd* (*create_)(CWnd*)) : name(name_), title(title_), create(create_)
{
    auto& all = pages();
    const auto later = [](const Page* a, const Page* b) { return strcmp(a->name, b->name) < 0; };
    all.insert(std::upper_bound(all.begin(), all.end(), this, later), this);
}

const std::vector<const Page*>& Page::All() { return pages(); }

const Page* Page::Find(const std::string& name)
{
    for (const Page* page : All())
        if (page->name == name)
            return page;
    return nullptr;
}

std::string BesideTheProgram(const std::string& file)
{
    char program[MAX_PATH] = "";
    GetModuleFileName(nullptr, program, sizeof program);
    const std::string path = program;
    return path.substr(0, path.find_last_of("\\/") + 1) + file;
}
