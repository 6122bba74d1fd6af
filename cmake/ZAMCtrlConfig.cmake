include(${CMAKE_CURRENT_LIST_DIR}/ZAMCtrlTargets.cmake)
include(${CMAKE_CURRENT_LIST_DIR}/Resources.cmake)
