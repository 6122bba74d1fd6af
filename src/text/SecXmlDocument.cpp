#include "text/SecXmlDocument.h"

#include "text/Blowfish.h"

static std::string& key()
{
    static std::string setting = "qwkpm@lanternup@setwin@data@htm@";
    return setting;
}

static long lengthOf(FILE* file)
{
    fseek(file, 0, SEEK_END);
    const long length = ftell(file);
    rewind(file);
    return length;
}

// Up to the first zero, which fills the last enciphered block; every line end becomes "\n".
static std::string plainText(const std::vector<unsigned char>& bytes)
{
    std::string text;
    for (auto at = bytes.begin(); at != bytes.end() && *at; ++at) {
        if (*at != '\r')
            text += static_cast<char>(*at);
        else if (at + 1 == bytes.end() || at[1] != '\n')
            text += '\n';
    }
    return text;
}

static bool beginsWith(const char* text, const char* start) { return !strncmp(text, start, strlen(start)); }

static const char* endOfTag(const char* at) // its ">", which may also stand in a value
{
    while (*at && *at != '>') {
        const char* const close = *at == '"' || *at == '\'' ? strchr(at + 1, *at) : at;
        at = close ? close + 1 : at + strlen(at);
    }
    return at;
}

// Judges as the parser does, which is lenient; what would mislead the count is refused.
static bool isTooDeep(const char* at)
{
    constexpr int kMostLevels = 500;
    int level = 0;
    while (at && (at = strchr(at, '<')) && level <= kMostLevels) {
        if (beginsWith(at, "<!--")) {
            at = strstr(at + 4, "-->");
        } else if (beginsWith(at, "<![CDATA[")) {
            at = strstr(at, "]]>");
        } else if (at[1] == '/') {
            level = std::max(0, level - 1);
            ++at;
        } else if (isalpha(static_cast<unsigned char>(at[1])) || at[1] == '_' || at[1] & 0x80) {
            at = endOfTag(at);
            level += at[-1] != '/';
        } else if (level && !_strnicmp(at, "<?xml", 5)) {
            return true; // a declaration belongs before the first element
        } else {
            at = strchr(at, '>');
        }
    }
    return level > kMostLevels;
}

const char* TiSecXmlDocument::Parse(const char* text, TiXmlParsingData* data, TiXmlEncoding encoding)
{
    if (text && isTooDeep(text)) {
        Clear();
        Fail(TIXML_ERROR_PARSING_ELEMENT);
        return nullptr;
    }
    if (!text)
        return TiXmlDocument::Parse(text, data, encoding);
    // The parser steps over the end of a text that was cut off amid a character, by up to three bytes.
    const size_t length = strlen(text);
    const std::string ended = text + std::string(3, '\0');
    const char* const rest = TiXmlDocument::Parse(ended.c_str(), data, encoding);
    return rest ? text + std::min<size_t>(rest - ended.c_str(), length) : nullptr;
}

void TiSecXmlDocument::SetKey(const std::string& setting) { key() = setting; }

bool TiSecXmlDocument::Fail(int error)
{
    ClearError(); // only the first one would count
    SetError(error, nullptr, nullptr, TIXML_ENCODING_UNKNOWN);
    return false;
}

bool TiSecXmlDocument::LoadSecFile(const char* fileName, TiXmlEncoding encoding)
{
    const std::string name = fileName;
    value = name;
    const bool plain = name.substr(name.rfind('.') + 1) == "xml" && name != "xml";
    FILE* const file = _fsopen(fileName, "rb", _SH_DENYNO);
    if (!file)
        return Fail(TIXML_ERROR_OPENING_FILE);
    const bool loaded = plain ? LoadFile(file, encoding) : LoadSecFile(file, encoding);
    fclose(file);
    return loaded;
}

bool TiSecXmlDocument::LoadSecFile(FILE* file, TiXmlEncoding encoding)
{
    if (!file)
        return Fail(TIXML_ERROR_OPENING_FILE);
    Clear();
    location.Clear();
    const long length = lengthOf(file);
    if (length <= 0)
        return Fail(TIXML_ERROR_DOCUMENT_EMPTY);
    std::vector<unsigned char> bytes(length);
    if (fread(bytes.data(), 1, length, file) != bytes.size())
        return Fail(TIXML_ERROR_OPENING_FILE);

    std::string secret = key();
    CZamBlowfish cipher(reinterpret_cast<unsigned char*>(secret.data()), static_cast<short>(secret.size()));
    cipher.Decrypt(bytes.data(), static_cast<unsigned int>(length / 8 * 8)); // what is short of a block is plain
    Parse(plainText(bytes).c_str(), nullptr, encoding);
    return !Error();
}
