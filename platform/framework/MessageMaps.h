// Looking up the handlers that message maps name.
#pragma once

#include "afxmsg.h"

namespace framework {

// The handler of a window message: the first class from the derived one down that has an entry. Cached.
const AFX_MSGMAP_ENTRY* FindMessage(const AFX_MSGMAP*, UINT message);

// The handler of a command or notification with this code, for this id.
const AFX_MSGMAP_ENTRY* FindCommand(const AFX_MSGMAP*, UINT message, UINT code, UINT id);

void ForgetMessageMaps(); // a module with maps leaves
}
