// A configuration file in XML. Unless its name ends in ".xml", small letters only, it is enciphered.
#pragma once

#include "ZAMCommon.h"

#include <tinyxml.h>

class AFX_EXT_CLASS TiSecXmlDocument : public TiXmlDocument
{
public:
    // True when the file could be read and is well-formed; otherwise the document's error says what is wrong.
    bool LoadSecFile(const char* fileName, TiXmlEncoding encoding = TIXML_DEFAULT_ENCODING);
    bool LoadSecFile(FILE* file, TiXmlEncoding encoding = TIXML_DEFAULT_ENCODING); // always enciphered

    // Refuses a text whose elements are nested deeper than any configuration: the parser calls itself for each level.
    const char* Parse(const char* text, TiXmlParsingData* = nullptr,
                      TiXmlEncoding encoding = TIXML_DEFAULT_ENCODING) override;

    // The key of the stored files, for a host that enciphers its own with another one.
    static void SetKey(const std::string&);

private:
    bool Fail(int error);
};
