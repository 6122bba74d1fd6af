// Looking up the handlers that message maps name.
#pragma once

#include "afxmsg.h"

#include <exception>
#include <new>

namespace framework {

// The handler of a window message: the first class from the derived one down that has an entry. Cached.
const AFX_MSGMAP_ENTRY* FindMessage(const AFX_MSGMAP*, UINT message);

// The handler of a command or notification with this code, for this id.
const AFX_MSGMAP_ENTRY* FindCommand(const AFX_MSGMAP*, UINT message, UINT code, UINT id);

void ForgetMessageMaps(); // a module with maps leaves

// What a failed handler leaves behind: the person is told, and the program goes on.
LRESULT AnswerFailure(CException*, const MSG&);
CMemoryException* NoMemory(); // tells of a failed `new`
CException* Unexpected();     // tells of whatever else the standard library throws

// Runs what handles a message.
template <class Handler> LRESULT Answering(const MSG& message, Handler handle)
{
    try {
        return handle();
    } catch (CException* failure) {
        return AnswerFailure(failure, message);
    } catch (const std::bad_alloc&) {
        return AnswerFailure(NoMemory(), message);
    } catch (const std::exception&) {
        return AnswerFailure(Unexpected(), message);
    }
}
}
