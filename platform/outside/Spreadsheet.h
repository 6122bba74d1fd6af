// The spreadsheet, which automation starts as "Excel.Application". It has no window: exports fill workbooks and save
// them. Here is what a test sees of it.
#pragma once

#include "oaidl.h"

#include <functional>
#include <string>

namespace outside::spreadsheet {

class Workbook;

struct Watcher
{
    // Each call with its arguments: "Worksheet.Name = BSTR 行情". A status other than S_OK fails it: DISP_E_EXCEPTION
    // as if the program refused, another as if the connection did.
    std::function<HRESULT(const std::string& member, const std::string& call)> onCall;
    std::function<void(const Workbook&, const std::string& file)> onSaved;
};
void Watch(Watcher); // an empty one ends it

int ObjectsInUse(); // clients have not let go of these
}
