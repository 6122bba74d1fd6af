// A page of a printed document, drawn as lines, areas, letters and pictures, so that it stays sharp at any size.
//
// A printer's context draws on pixels as every other does; beside it, each call tells the page what it drew. What
// has no form of its own there is taken over from the pixels as a picture.
#pragma once

#include "gdi/FontFiles.h"
#include "gdi/Outline.h"
#include "gdi/Pixels.h"
#include "gdi/Printer.h"

#include <string>

typedef struct _cairo cairo_t;
typedef struct _cairo_surface cairo_surface_t;

namespace gdi {

struct PenShape;

class Page
{
public:
    Page(SIZE pixels, int dotsPerInch);
    ~Page();
    Page(const Page&) = delete;
    Page& operator=(const Page&) = delete;
    bool IsWell() const;
    bool Show();          // ends a page and begins the next
    std::string Finish(); // the whole file, in PDF; empty: it could not be made

    void Clip(const Region& region) { m_clip = region; } // for what follows
    void Area(const RECT&, uint32_t pixel);
    void Area(const std::vector<Spot>&, const std::vector<size_t>& ends, int fillMode, uint32_t pixel);
    void Line(POINT from, POINT to, uint32_t pixel); // a pixel wide, without its last point
    // With a broad pen; `geometry` has its PS_ bits for ends and joins.
    void Stroke(const std::vector<Spot>& path, bool isClosed, int geometry, const PenShape&, uint32_t pixel);
    void Picture(const Pixels&, const RECT&);

    struct Letter
    {
        char32_t character;
        POINT pen; // where the context has put it
    };
    void Letters(const FontStyle&, const std::vector<Letter>&, uint32_t pixel);
    void Text(const char* text, int bytes, POINT place) { texts.push_back({std::string(text, bytes), place}); }
    std::vector<PrintedText> texts; // of this page

private:
    void Colour(uint32_t pixel);
    void Cut(); // to the clip, which takes longer than most areas do by themselves
    void Uncut();

    std::string m_file;
    cairo_surface_t* m_surface;
    cairo_t* m_cairo;
    Region m_clip, m_cut;
    bool m_isCut = false;
};
}
