# Brought into the README's project: strict warnings, headers and resources of the host's own, and the visitor.
set(own ${CMAKE_CURRENT_LIST_DIR}/own)
add_compile_options(-Wall -Wextra -Wpedantic -Werror)
include_directories(${own})
cmake_language(DEFER CALL target_sources quotes PRIVATE ${own}/Visitor.cpp)
cmake_language(DEFER CALL embed_resources quotes ${own}/quotes.list)
