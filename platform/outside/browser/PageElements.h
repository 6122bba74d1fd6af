// A page's elements: as the library has them, and as pages expect them.
#pragma once

#include "outside/browser/PageLibrary.h"
#include "outside/browser/PageSheets.h"

namespace outside {

litehtml::element::ptr MakeElement(const std::string& tag, const litehtml::string_map& attributes,
                                   const litehtml::document::ptr&, PageSheets&);
void KeepLines(litehtml::document&); // when all elements are there: lines then stay in place beside floats
}
