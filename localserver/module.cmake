set_source_files_properties(${dir}/World.cpp PROPERTIES COMPILE_DEFINITIONS LOCALSERVER_WORLD="${dir}/World.json")
set_source_files_properties(${dir}/property/Tables.cpp PROPERTIES
  COMPILE_DEFINITIONS LOCALSERVER_TABLES="${CMAKE_SOURCE_DIR}/assets/config")
set_source_files_properties(${dir}/pages/PageService.cpp PROPERTIES COMPILE_DEFINITIONS
  "LOCALSERVER_PAGES=\"${dir}/pages/Pages.json\";LOCALSERVER_PAGE_LIST=\"${CMAKE_SOURCE_DIR}/assets/config/pages.plist\"")
set_source_files_properties(${dir}/updates/UpdateService.cpp PROPERTIES
  COMPILE_DEFINITIONS LOCALSERVER_ASSETS="${CMAKE_BINARY_DIR}/assets")

add_executable(zozuv.localserver ${dir}/LocalServer_main.cpp)
set_target_properties(zozuv.localserver PROPERTIES OUTPUT_NAME localserver)
target_precompile_headers(zozuv.localserver REUSE_FROM zozuv.std)
target_link_libraries(zozuv.localserver PRIVATE localserver.testing)

find_program(PYTHON3 python3 REQUIRED)
add_test(NAME localserver.Login COMMAND ${PYTHON3} ${dir}/Login_test.py $<TARGET_FILE:zozuv.localserver>)
add_dependencies(tests zozuv.localserver)
