/*
 * Reduces a picture to at most 255 colours and an index for each pixel, with 255 set apart for
 * clear ones. TakeExact tries to keep the colours as they are; at the 256th it gives up and
 * TakeNearest starts again from the picture. That gathers the pixels in 32768 clusters of like
 * colour and splits boxes of clusters until there are 255 or none can be split. Each box becomes
 * the mean of its pixels. Clusters stay undivided, so a pixel finds its index through its cluster.
 */
#include "pictures/Palette.h"

#include <algorithm>
#include <span>
#include <unordered_map>

namespace pictures {
namespace {

constexpr size_t kMostColours = 255;

// Colours that lie close together, and what they add up to.
struct Cluster
{
    uint64_t sums[3] {}, count = 0; // blue, green, red
    // The place in the palette of the box that holds the cluster, known once the splitting is
    // over.
    BYTE colour = 0;
    // Needs a count above 0, so empty clusters must stay out of the boxes.
    uint32_t Mean(int channel) const { return uint32_t(sums[channel] / count); }
};

size_t clusterOf(uint32_t pixel) // by the five high bits of each channel
{
    // 0xFF8040 has the high bits 31, 16 and 8, which makes 31 * 1024 + 16 * 32 + 8 = 32264.
    return (pixel >> 19 & 0x1F) << 10 | (pixel >> 11 & 0x1F) << 5 | (pixel >> 3 & 0x1F);
}

struct Box
{
    // A stretch of the one array that all boxes share; sorting a box moves nothing outside it.
    std::span<Cluster*> clusters;
    int channel = 0; // the one that its colours differ most in
    uint64_t weight = 0;

    explicit Box(std::span<Cluster*> clusters_) : clusters(clusters_)
    {
        uint64_t count = 0;
        for (const Cluster* c : clusters)
            count += c->count;
        for (int i = 0; i < 3; ++i) {
            const auto less = [i](const Cluster* a, const Cluster* b) { return a->Mean(i) < b->Mean(i); };
            const auto [low, high] = std::minmax_element(clusters.begin(), clusters.end(), less);
            // The spread times the pixels: 100 pixels with means from 10 to 60 weigh 5000. A
            // weight of 0 means that no channel differs, so there is nothing to split.
            if (const uint64_t here = ((*high)->Mean(i) - (*low)->Mean(i)) * count; here > weight) {
                weight = here;
                channel = i;
            }
        }
    }

    // Half of the pixels stay, as nearly as can be.
    Box Split()
    {
        std::sort(clusters.begin(), clusters.end(),
                  [this](const Cluster* a, const Cluster* b) { return a->Mean(channel) < b->Mean(channel); });
        uint64_t all = 0, before = 0;
        for (const Cluster* c : clusters)
            all += c->count;
        size_t at = 0;
        // Each side gets at least one cluster. With counts 5, 1, 1 half is 3; the first is taken
        // all the same, and the other two go to the rest.
        while (at + 1 < clusters.size() && (!at || before + clusters[at]->count <= all / 2))
            before += clusters[at++]->count;
        // Made while `clusters` still covers both parts, as the next step cuts it short.
        const Box rest(clusters.subspan(at));
        *this = Box(clusters.first(at));
        return rest;
    }

    uint32_t Colour() const
    {
        Cluster sum;
        // Adds up pixels, not means, so that large clusters count for more.
        for (const Cluster* c : clusters) {
            sum.count += c->count;
            for (int i = 0; i < 3; ++i)
                sum.sums[i] += c->sums[i];
        }
        return sum.Mean(2) << 16 | sum.Mean(1) << 8 | sum.Mean(0);
    }
};

// An alpha of 127 is clear and 128 is solid; the palette has nothing between.
bool isClear(uint32_t pixel) { return pixel >> 24 < 128; }
uint32_t colourOf(uint32_t pixel) { return gdi::Divided(pixel) & 0xFFFFFF; }

}

Paletted::Paletted(const gdi::Picture& picture) : hasClear(std::any_of(picture.begin(), picture.end(), isClear))
{
    pixels.reserve(picture.end() - picture.begin());
    if (!TakeExact(picture))
        TakeNearest(picture);
}

bool Paletted::TakeExact(const gdi::Picture& picture)
{
    std::unordered_map<uint32_t, BYTE> known;
    for (const uint32_t pixel : picture) {
        if (isClear(pixel)) {
            pixels.push_back(kClear);
            continue;
        }
        // The size is taken before the colour goes in, so the first gets 0, and each index is also
        // the place in `colours`.
        const auto [entry, isNew] = known.try_emplace(colourOf(pixel), BYTE(known.size()));
        // A 256th colour would get index 255, which is kClear.
        if (isNew && known.size() > kMostColours)
            return false;
        if (isNew)
            colours.push_back(entry->first);
        pixels.push_back(entry->second);
    }
    return true;
}

void Paletted::TakeNearest(const gdi::Picture& picture)
{
    std::vector<Cluster> clusters(1 << 15);
    for (const uint32_t pixel : picture) {
        if (isClear(pixel))
            continue;
        const uint32_t colour = colourOf(pixel);
        Cluster& cluster = clusters[clusterOf(colour)];
        ++cluster.count;
        for (int i = 0; i < 3; ++i)
            cluster.sums[i] += colour >> 8 * i & 0xFF;
    }
    std::vector<Cluster*> used;
    // These pointers hold because `clusters` does not grow any more.
    for (Cluster& cluster : clusters)
        if (cluster.count)
            used.push_back(&cluster);

    std::vector<Box> boxes {Box(used)};
    while (boxes.size() < kMostColours) {
        const auto largest = std::max_element(boxes.begin(), boxes.end(),
                                              [](const Box& a, const Box& b) { return a.weight < b.weight; });
        if (!largest->weight)
            break;
        // Split shrinks the box in place and is done before push_back may move the boxes.
        boxes.push_back(largest->Split());
    }
    // TakeExact has left its colours and indexes behind.
    colours.clear();
    for (const Box& box : boxes) {
        for (Cluster* cluster : box.clusters)
            cluster->colour = BYTE(colours.size());
        colours.push_back(box.Colour());
    }
    pixels.clear();
    for (const uint32_t pixel : picture)
        pixels.push_back(isClear(pixel) ? kClear : clusters[clusterOf(colourOf(pixel))].colour);
}
}
