// The printer: a folder that gets a file for each document. Whoever drives the system may change it, and look at
// what came out.
#pragma once

#include "gdi/Pixels.h"

#include <string>
#include <vector>

namespace gdi {

struct PrinterSetup
{
    bool isThere = true;
    SIZE pixels {2480, 3508}; // of a page, all of it printable
    int dotsPerInch = 300;
    bool isColoured = true;
    // Where documents go: each under its name. Empty: nowhere, they are only kept here.
    std::string folder = "~/PDF";
    bool keepsPictures = false; // pages stay in `pages` with their pixels
};
PrinterSetup& Printer();
std::string PrinterFolder(); // with the home folder's name, as the machine writes it; empty: none

struct PrintedText
{
    std::string text; // GBK
    POINT place;      // where its base line begins, in pixels of the page
};

struct PrintedPage
{
    SIZE size {};
    std::vector<uint32_t> pixels;
    std::vector<PrintedText> texts;
    COLORREF At(int x, int y) const { return ToColour(pixels[size_t(y) * size.cx + x]); }
    bool Has(const char* text) const; // one of its texts is this
};

struct PrintedDocument
{
    std::string name, file;
    std::vector<PrintedPage> pages;
    bool isEnded = false, isAborted = false;
};
const PrintedDocument& LastPrinted();

struct PrintJob;
int PrinterCaps(const PrintJob&, int what); // of its device
}
