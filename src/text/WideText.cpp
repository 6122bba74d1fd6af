#include "text/WideText.h"

std::u16string WideText(const CString& text, UINT codePage)
{
    std::u16string wide(text.GetLength(), 0);
    wide.resize(MultiByteToWideChar(codePage, 0, text, text.GetLength(), wide.data(), static_cast<int>(wide.size())));
    return wide;
}
