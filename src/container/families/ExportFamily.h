// Workbooks of a page's windows, and their pictures for other programs.
#pragma once

#include "container/families/CheckBoxListFamily.h"

#include <set>

class _Worksheet;
namespace excel {
class Application;
class Sheets;
}

// Both exports ask for a file where they need one, and answer the file that was saved, "" when there is none.
class ExportFamily : public CheckBoxListFamily
{
public:
    // A sheet for each chart, pie and grid, in the order of the ids: "3,1,7".
    std::string ContainerSaveExcel(const std::string& ids, const std::string& title) override;
    void ContainerClipboard(int id) override; // the picture of a chart or a pie
    // A sheet of texts for each grid, in the order of their numbers.
    std::string Grid_SaveAsExcel(const std::string& ids, std::string& path, const std::string& title) override;

protected:
    static int Grid_SaveByExcel(const CGridCtrl*, _Worksheet*, int rowOffset); // texts; 0 without a grid or a sheet
    int Grid_SaveByExcel2(int id, const CGridCtrl*, _Worksheet*) const;        // and looks

private:
    // False: none, or the page has gone meanwhile, or one of the windows is another by now.
    bool AskForFile(std::string& path, const std::string& title, const std::set<int>& ids);
    std::vector<int> LivesOf(const std::set<int>& ids) const; // 0: none
    void FillSheets(excel::Application&, excel::Sheets&, const std::vector<int>& ids, const std::string& title);
    bool SavePicture(int id, const CString& file) const; // false: it is neither a chart nor a pie
};
