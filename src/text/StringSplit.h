// Cuts a text at every occurrence of a separator. An empty separator leaves the text whole.
#pragma once

#include "ZAMCommon.h"

// The first leaves out empty parts.
AFX_EXT_CLASS std::vector<std::string> zam_string_split(std::string text, const std::string& separator);
AFX_EXT_CLASS std::vector<std::string> zam_string_split_havenull(std::string text, const std::string& separator);
