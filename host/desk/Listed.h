// The securities that are listed at the exchange, each with its name and its last close.
#pragma once

#include <functional>
#include <string>

struct Listed
{
    std::string code, name;
    double close;
    int held;    // shares that the trader has
    bool wanted; // often traded
};

void ListAll(const std::function<void(const Listed&)>& list); // shares by their codes, indices, Hong Kong's shares

// What the trader watches.
constexpr const char* kWatched[] = {"600519", "601318", "600036", "300750", "000858", "002594", "600276", "601012",
                                    "000333", "600900", "601888", "002415", "600030", "601899", "000651", "600887",
                                    "601166", "002475", "600309", "601668", "000001", "600585", "601398", "300059"};
