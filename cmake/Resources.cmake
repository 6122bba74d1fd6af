# Embeds the resources that a list names into a target. A line of the list is a kind, a number and a file beside the
# list, or "string", a number and the text; the kinds are bitmap, cursor, icon, dialog, menu, data, or a word of your
# own. Callers find them with FindResource in the module that the target becomes part of.
#
# Menus, tool bars and dialogs are texts. A menu's lines are commands, between "popup" and "end"; a tool bar's the size
# of its pictures, then commands; a dialog's its size, font and style, then controls with a number, place and text:
#
#     popup "委托方式"                size 24 24        size 190 60
#         301 "限价委托\tF2"          201               font 9 "宋体"
#         separator                   separator         style WS_POPUP WS_CAPTION WS_SYSMENU DS_CENTER
#         302 "撤销全部"              202               static -1  10 14 40 10  "方向:"
#     end                                               button 1   54 36 50 15  "下单"  BS_DEFPUSHBUTTON WS_TABSTOP
function(embed_resources target list)
  get_target_property(type ${target} TYPE)
  if(type STREQUAL "STATIC_LIBRARY")
    message(FATAL_ERROR "embed_resources: ${target} is a static library, and a program would be linked without its "
                        "resources. Embed them into the program, or into a shared library.")
  endif()
  get_filename_component(list ${list} ABSOLUTE)
  get_filename_component(folder ${list} DIRECTORY)
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${list})
  set(data "embedded_list: .incbin \\\"${list}\\\"\\n embedded_list_end: .byte 0\\n")
  set(names "extern \"C\" __attribute__((visibility(\"hidden\"))) const char embedded_list[], embedded_list_end[];\n")
  set(entries "    {\"list\", 0, embedded_list, embedded_list_end},\n")
  set(files ${list})

  file(STRINGS ${list} lines REGEX "^ *[A-Za-z]+ +[0-9]+ +[^\" ]+ *$")
  foreach(line ${lines})
    string(REGEX MATCH "([A-Za-z]+) +([0-9]+) +([^ ]+)" found ${line})
    set(name embedded_${CMAKE_MATCH_1}_${CMAKE_MATCH_2})
    set(file ${folder}/${CMAKE_MATCH_3})
    set(align ".balign 8")
    if(CMAKE_MATCH_1 STREQUAL "bitmap")
      string(APPEND align "\\n .skip 2") # what follows the file's header of 14 bytes is then aligned
    endif()
    string(APPEND data "\"\n    \"${align}\\n ${name}: .incbin \\\"${file}\\\"\\n ${name}_end: .byte 0\\n")
    string(APPEND names "extern \"C\" __attribute__((visibility(\"hidden\"))) const char ${name}[], ${name}_end[];\n")
    string(APPEND entries "    {\"${CMAKE_MATCH_1}\", ${CMAKE_MATCH_2}, ${name}, ${name}_end},\n")
    list(APPEND files ${file})
  endforeach()

  # The compiler's cache does not look into embedded files: it goes by this sum of them.
  set(sum ${CMAKE_CURRENT_BINARY_DIR}/${target}_resources.sum)
  add_custom_command(OUTPUT ${sum} COMMAND cat ${files} | cksum | sed "s,^,// ," > ${sum} DEPENDS ${files} VERBATIM)
  set(source ${CMAKE_CURRENT_BINARY_DIR}/${target}_resources.cpp)
  file(CONFIGURE OUTPUT ${source} @ONLY CONTENT "#include \"win/module.h\"
#include \"${sum}\"

asm(\".pushsection .rodata\\n\"
    \"${data}\"
    \".popsection\\n\");

${names}
static const EmbeddedResource g_resources[] = {
${entries}};

// Early, since static objects of the module may load them.
__attribute__((constructor(101))) static void embed()
{
    RegisterResources(g_resources, sizeof g_resources / sizeof *g_resources);
}
")
  set_source_files_properties(${source} PROPERTIES OBJECT_DEPENDS "${files};${sum}" SKIP_PRECOMPILE_HEADERS ON
                              COMPILE_OPTIONS -fno-lto) # which knows nothing of the names between the files
  target_sources(${target} PRIVATE ${source})
endfunction()
