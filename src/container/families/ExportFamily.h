// Workbooks of a page's windows, and their pictures for other programs. Still to come.
#pragma once

#include "container/families/CheckBoxListFamily.h"

class ExportFamily : public CheckBoxListFamily
{
public:
    std::string ContainerSaveExcel(const std::string& ids, const std::string& title) override { return {}; }
    void ContainerClipboard(int id) override {}
    std::string Grid_SaveAsExcel(const std::string& ids, std::string& path, const std::string& title) override
    {
        return {};
    }
};
