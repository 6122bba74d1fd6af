// Files, clipboards and pages come from anybody: whatever stands in them, reading ends soon, stays within them, and
// takes no more memory than they explain.
//
// Each run changes one of a reader's samples a little and lets it read that. Many by hand, and one again, whose input
// was kept when it ended badly:
//
//     build/sanitize/bin/test_outside --seconds 600 [--reader png] [--seed 1000]
//     build/sanitize/bin/test_outside --reader png --input FILE
//
// It finds far more when it learns which inputs lead into new code:
//
//     cmake --preset sanitize -D LEARN=ON && ninja -C build/sanitize test_outside
//
// A reader joins with a few lines in any source of this folder:
//
//     static const Reads figures("figures", {"1.25万", "-3%"}, [](const std::string& text) { ReadFigure(text); });
#pragma once

#include "testing/ScratchFolder.h"
#include "testing/Testing.h"

namespace outside_data {

using Samples = std::vector<std::string>;

struct Reads
{
    // `words` are put in now and then: what the reader looks for. The samples are asked for once there is a desktop.
    Reads(const char* reader, std::function<Samples()> samples, std::function<void(const std::string&)> read,
          Samples words = {});
    Reads(const char* reader, Samples samples, std::function<void(const std::string&)> read, Samples words = {})
        : Reads(
            reader, [samples] { return samples; }, std::move(read), std::move(words))
    {
    }
};

Samples Words(const char* partedByBlanks);

// For readers of whole files: one, with these bytes.
CString FileOf(const std::string& bytes, const char* name = "file");
}

using outside_data::FileOf, outside_data::Reads, outside_data::Samples, outside_data::Words;
