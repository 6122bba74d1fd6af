/*
 * Runs print jobs behind the DC calls. A context that CreateDC opens for anything but the display
 * carries a PrintJob, and the calls from StartDoc to EndDoc look it up by handle. StartPage aims
 * the context at a white surface and a Page, EndPage records the page and aims it nowhere again,
 * and EndDoc writes the finished bytes to a file. A job keeps its own copy of the setup, but the
 * record of what was printed is one for the process, so a new document replaces the last one's.
 */
#include "gdi/Printer.h"

#include "gdi/Context.h"
#include "gdi/Page.h"
#include "gdi/Surface.h"
#include "kernel/Faults.h"
#include "kernel/StoredFiles.h"
#include "kernel/SystemFacts.h"
#include "kernel/Text.h"

#include <filesystem>
#include <strings.h>

namespace gdi {

// Made at first use and never destroyed, so it can still be used while other statics are torn
// down.
PrinterSetup& Printer()
{
    static PrinterSetup* const setup = new PrinterSetup;
    return *setup;
}

static PrintedDocument& lastPrinted()
{
    static PrintedDocument* const document = new PrintedDocument;
    return *document;
}
const PrintedDocument& LastPrinted() { return lastPrinted(); }

bool PrintedPage::Has(const char* text) const
{
    // The whole text has to match, not a part of it; `text` must not be null.
    return std::any_of(texts.begin(), texts.end(), [text](const PrintedText& t) { return t.text == text; });
}

// One printer's context, and the document that it is printing.
struct PrintJob
{
    explicit PrintJob(Context& dc_) : dc(dc_), setup(Printer()) { Aim(nullptr); }
    // A job that goes away in the middle of a document counts as aborted; with no document open,
    // this does nothing.
    ~PrintJob() { Abort(); }

    int Start(const DOCINFO&);
    int StartPage();
    int EndPage();
    int End();
    int Abort();

    // The context owns its job, so the way back is a plain reference and makes no cycle of
    // ownership.
    Context& dc;
    const PrinterSetup setup; // as it was when the context was opened

private:
    static constexpr int kDone = 1;
    // Between pages a context can be asked but draws nowhere.
    void Aim(Surface* surface)
    {
        // Even without a surface the page's size and region stay set, so that they can be asked
        // for between pages.
        dc.Retarget({nullptr, surface, {}, setup.pixels, Region({0, 0, setup.pixels.cx, setup.pixels.cy})});
        // A bare pointer into m_page: End and Abort call Aim(nullptr) before they drop the page,
        // or the context would keep a dead one.
        dc.page = surface ? m_page.get() : nullptr;
    }

    std::string FileName() const; // empty: none is kept

    std::unique_ptr<Page> m_page;
    std::unique_ptr<Surface> m_pixels; // of one page after the other
    bool m_isOnPage = false;
    std::string m_name, m_wishedFile; // the machine's; the latter empty: one by the name
};

namespace {

std::string expanded(const std::string& folder)
{
    // Only a leading "~/" is replaced: with HOME as /home/me, "~/PDF" becomes /home/me/PDF.
    // Without HOME the folder stays as written.
    const char* const home = getenv("HOME");
    return home && folder.starts_with("~/") ? home + folder.substr(1) : folder;
}

// A file name out of a document's; a number makes it new.
std::string fileFor(const std::string& folder, std::string name)
{
    constexpr size_t kLongest = 200; // of the 255 bytes that a file's name may have
    if (folder.empty())
        return {};
    const std::filesystem::path place = expanded(folder);
    std::error_code error;
    std::filesystem::create_directories(place, error);
    if (name.size() > kLongest) {
        size_t end = kLongest;
        // A UTF-8 byte of the form 10xxxxxx continues a character. If one begins at byte 199 and
        // takes three, the cut moves from 200 back to 199 and the whole character goes.
        while ((name[end] & 0xC0) == 0x80) // amid a character
            --end;
        name.resize(end);
    }
    // The cast matters: bytes of characters outside ASCII may be negative as char and would all
    // count as control characters.
    for (char& c : name)
        if (strchr("/\\:*?\"<>|", c) || BYTE(c) < ' ')
            c = '_';
    // A leading dot would hide the file: ".x" becomes "Document.x", and an empty name "Document".
    if (name.empty() || name[0] == '.')
        name = "Document" + name;
    std::filesystem::path file = place / (name + ".pdf");
    // "Report.pdf" is followed by "Report 2.pdf", then "Report 3.pdf". Nothing is created here, so
    // a name is free only at the moment of asking.
    for (int i = 2; std::filesystem::exists(file, error); ++i)
        file = place / (name + " " + std::to_string(i) + ".pdf");
    return file.string();
}

PrintJob* jobOf(HDC handle)
{
    // Null for a dead handle and also for a context without a job, such as one for the display;
    // the calls below answer both with SP_ERROR.
    const Context* dc = Context::Find(handle);
    return dc ? dc->job.get() : nullptr;
}

}

std::string PrinterFolder() { return expanded(Printer().folder); }

// A wished file is taken as it stands, without the folder, the cleaning of characters or a number.
std::string PrintJob::FileName() const { return m_wishedFile.empty() ? fileFor(setup.folder, m_name) : m_wishedFile; }

int PrintJob::Start(const DOCINFO& document)
{
    // One document at a time: m_page exists exactly while one is open.
    if (m_page)
        return SP_ERROR;
    const std::string name = document.lpszDocName ? document.lpszDocName : "";
    m_name = kernel::Convert(name, kernel::kGbk, CP_UTF8);
    m_wishedFile = document.lpszOutput ? kernel::ToMachinePath(document.lpszOutput) : "";
    // Asked for here only to fail early. End asks again, so the number may differ if the name was
    // taken in the meantime.
    const std::string file = FileName();
    if (!file.empty() && kernel::WhyNotStored(file))
        return SP_ERROR;
    m_page = std::make_unique<Page>(setup.pixels, setup.dotsPerInch);
    // Clears the pages, the file and both flags of the document before; the name stays in the
    // caller's encoding.
    lastPrinted() = {name};
    return kDone;
}

int PrintJob::StartPage()
{
    if (!m_page || m_isOnPage)
        return SP_ERROR;
    if (!m_pixels)
        m_pixels = std::make_unique<Surface>();
    m_pixels->Resize(setup.pixels);
    // One run fills all the rows, so they must lie from the top down without gaps; the default
    // page has 2480 * 3508 = 8699840 pixels.
    FillPixels(m_pixels->Row(0), setup.pixels.cx * setup.pixels.cy, kWhite);
    // What lies on one area is written at once; else Cairo adds up the areas of all letters, in the square of their
    // number.
    const RECT whole {0, 0, setup.pixels.cx, setup.pixels.cy};
    m_page->Clip(Region(whole));
    m_page->Area(whole, kWhite);
    m_isOnPage = true;
    Aim(m_pixels.get());
    return kDone;
}

int PrintJob::EndPage()
{
    // Fails before anything has changed, so the page stays open and can still be ended.
    if (!m_isOnPage || kernel::Fails(kernel::Fault::PrinterPage))
        return SP_ERROR;
    PrintedPage page {setup.pixels, {}, m_page->texts};
    if (setup.keepsPictures)
        page.pixels.assign(m_pixels->Row(0), m_pixels->Row(0) + size_t(setup.pixels.cx) * setup.pixels.cy);
    // Recorded before Show, so the page counts here even if Show then fails.
    lastPrinted().pages.push_back(std::move(page));
    Aim(nullptr);
    m_isOnPage = false;
    return m_page->Show() ? kDone : SP_ERROR;
}

int PrintJob::End()
{
    if (!m_page)
        return SP_ERROR;
    // A page still open at this point is neither recorded nor shown. The context lets go of
    // surface and page before they are destroyed.
    Aim(nullptr);
    m_pixels = nullptr;
    m_isOnPage = false;
    const std::string bytes = m_page->Finish(), file = FileName();
    m_page = nullptr;
    // StoreFile answers with something true when it fails. Without a file, having bytes is enough
    // for success. Either way the document is over, and Start may be called again.
    const bool isWritten = !bytes.empty() && (file.empty() || !kernel::StoreFile(file, bytes));
    lastPrinted().file = file;
    lastPrinted().isEnded = isWritten;
    return isWritten ? kDone : SP_ERROR;
}

int PrintJob::Abort()
{
    if (!m_page)
        return SP_ERROR;
    // Same order as in End, but nothing is finished or stored; pages already recorded stay in the
    // record.
    Aim(nullptr);
    m_pixels = nullptr;
    m_isOnPage = false;
    m_page = nullptr;
    lastPrinted().isAborted = true;
    return kDone;
}

int PrinterCaps(const PrintJob& job, int what)
{
    const PrinterSetup& setup = job.setup;
    // Rounded to the nearest: 2480 pixels at 300 dots per inch are 209.97 mm and give 210, 3508
    // give 297.
    const auto millimetres = [&](int pixels) { return int(pixels * 25.4 / setup.dotsPerInch + 0.5); };
    switch (what) {
    case TECHNOLOGY: return DT_RASPRINTER;
    case HORZSIZE: return millimetres(setup.pixels.cx);
    case VERTSIZE: return millimetres(setup.pixels.cy);
    case HORZRES:
    case PHYSICALWIDTH: return setup.pixels.cx;
    case VERTRES:
    case PHYSICALHEIGHT: return setup.pixels.cy;
    case LOGPIXELSX:
    case LOGPIXELSY: return setup.dotsPerInch;
    case BITSPIXEL: return setup.isColoured ? 32 : 1;
    case PLANES: return 1;
    case NUMCOLORS: return setup.isColoured ? -1 : 2;
    default: return 0;
    }
}
}

using namespace gdi;

HDC CreateDC(LPCSTR driver, LPCSTR, LPCSTR, const void*)
{
    // A missing driver name means the printer, too; the case of the letters does not matter.
    const bool isScreen = driver && !strcasecmp(driver, "DISPLAY");
    if (!isScreen && !Printer().isThere)
        return nullptr;
    const SIZE screen = kernel::Facts().screen;
    const HDC handle = OpenWindowContext({nullptr, nullptr, {}, screen, Region({0, 0, screen.cx, screen.cy})});
    Context* dc = Context::Find(handle);
    // The context opens with the screen's size; the job's constructor aims it at the page's size
    // instead.
    if (dc && !isScreen)
        dc->job = std::make_shared<PrintJob>(*dc);
    return handle;
}

int StartDoc(HDC dc, const DOCINFO* document)
{
    PrintJob* job = jobOf(dc);
    return job && document ? job->Start(*document) : SP_ERROR;
}
int StartPage(HDC dc)
{
    PrintJob* job = jobOf(dc);
    return job ? job->StartPage() : SP_ERROR;
}
int EndPage(HDC dc)
{
    PrintJob* job = jobOf(dc);
    return job ? job->EndPage() : SP_ERROR;
}
int EndDoc(HDC dc)
{
    PrintJob* job = jobOf(dc);
    return job ? job->End() : SP_ERROR;
}
int AbortDoc(HDC dc)
{
    PrintJob* job = jobOf(dc);
    return job ? job->Abort() : SP_ERROR;
}
