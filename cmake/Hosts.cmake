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
  set_target_properties(${library} PROPERTIES INSTALL_RPATH "$ORIGIN" VERSION ${PROJECT_VERSION}
                                              SOVERSION ${PROJECT_VERSION_MAJOR}.${PROJECT_VERSION_MINOR})
  install(TARGETS ${library} EXPORT ZAMCtrl LIBRARY DESTINATION lib)
  install(DIRECTORY ${headers}/ DESTINATION include/${library} FILES_MATCHING PATTERN *.h PATTERN resources EXCLUDE)
endfunction()

install(EXPORT ZAMCtrl NAMESPACE ZAMCtrl:: DESTINATION lib/cmake/ZAMCtrl FILE ZAMCtrlTargets.cmake)
include(CMakePackageConfigHelpers)
write_basic_package_version_file(${PROJECT_BINARY_DIR}/ZAMCtrlConfigVersion.cmake COMPATIBILITY SameMinorVersion)
install(FILES cmake/ZAMCtrlConfig.cmake cmake/Resources.cmake ${PROJECT_BINARY_DIR}/ZAMCtrlConfigVersion.cmake
        DESTINATION lib/cmake/ZAMCtrl)
