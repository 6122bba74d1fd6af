// What the X server answers is the asker's to free.
#pragma once

#include <cstdlib>
#include <memory>

namespace screen {

template <class T> using Owned = std::unique_ptr<T, decltype(&free)>;
template <class T> Owned<T> Own(T* answer) { return {answer, &free}; }
}
