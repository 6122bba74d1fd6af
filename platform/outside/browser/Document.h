// What others get when they ask the browser for its page.
#pragma once

#include "mshtml.h"

#include <memory>
#include <string>

namespace outside {

// Of one page. When it goes, so does this, and whoever still holds the document gets failures.
struct PageState
{
    std::string usedLink; // where the link leads that was clicked last; empty: none was
};
typedef std::shared_ptr<PageState> DocumentState;

IDispatch* MakeDocument(const DocumentState&); // the caller is its first user
}
