# What programs outside this project get: ZAMCtrl::ZAMCtrl brings the headers, the language and the charset with it,
# whether they find the installed library or add this folder to theirs.

# A shared library with its folder of headers, which are not theirs to warn about.
function(export_to_hosts library headers)
  add_library(ZAMCtrl::${library} ALIAS ${library})
  target_include_directories(${library} INTERFACE $<BUILD_INTERFACE:${CMAKE_CURRENT_SOURCE_DIR}/${headers}>
                             $<INSTALL_INTERFACE:include/${library}>)
  if(NOT PROJECT_IS_TOP_LEVEL)
    set_target_properties(${library} PROPERTIES SYSTEM ON)
  endif()
  set_target_properties(${library} PROPERTIES INSTALL_RPATH "$ORIGIN")
  install(TARGETS ${library} EXPORT ZAMCtrl LIBRARY DESTINATION lib)
  install(DIRECTORY ${headers}/ DESTINATION include/${library} FILES_MATCHING PATTERN *.h PATTERN resources EXCLUDE)
endfunction()

install(EXPORT ZAMCtrl NAMESPACE ZAMCtrl:: DESTINATION lib/cmake/ZAMCtrl FILE ZAMCtrlTargets.cmake)
install(FILES cmake/ZAMCtrlConfig.cmake cmake/Resources.cmake DESTINATION lib/cmake/ZAMCtrl)
