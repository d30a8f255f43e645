set_source_files_properties(${dir}/World.cpp PROPERTIES COMPILE_DEFINITIONS
  "LOCALSERVER_WORLD=\"${dir}/World.json\";LOCALSERVER_PICTURES=\"${CMAKE_BINARY_DIR}/web\"")
set_source_files_properties(${dir}/property/Tables.cpp PROPERTIES
  COMPILE_DEFINITIONS LOCALSERVER_TABLES="${CMAKE_SOURCE_DIR}/assets/config")
set_source_files_properties(${dir}/pages/PageService.cpp PROPERTIES COMPILE_DEFINITIONS
  "LOCALSERVER_PAGES=\"${dir}/pages/Pages.json\";LOCALSERVER_PAGE_LIST=\"${CMAKE_SOURCE_DIR}/assets/config/pages.plist\"")
set_source_files_properties(${dir}/updates/UpdateService.cpp PROPERTIES
  COMPILE_DEFINITIONS LOCALSERVER_ASSETS="${CMAKE_BINARY_DIR}/assets")

# The faces of its people and what activities show. The client takes no drawings from the web, so they are pictures there.
find_program(RSVG_CONVERT rsvg-convert REQUIRED)
set(pictures ${CMAKE_BINARY_DIR}/web)
file(MAKE_DIRECTORY ${pictures})
file(GLOB drawings CONFIGURE_DEPENDS ${dir}/heads/*.svg ${dir}/pictures/*.svg)
set(drawn "")
foreach(drawing ${drawings})
  get_filename_component(picture ${drawing} NAME_WE)
  set(picture ${pictures}/${picture}.png)
  add_custom_command(OUTPUT ${picture} COMMAND ${RSVG_CONVERT} ${drawing} -o ${picture} DEPENDS ${drawing} VERBATIM)
  list(APPEND drawn ${picture})
endforeach()
add_custom_target(localserver.pictures DEPENDS ${drawn})
add_dependencies(localserver localserver.pictures)

add_executable(zozuv.localserver ${dir}/LocalServer_main.cpp)
set_target_properties(zozuv.localserver PROPERTIES OUTPUT_NAME localserver)
target_precompile_headers(zozuv.localserver REUSE_FROM zozuv.std)
target_link_libraries(zozuv.localserver PRIVATE localserver.testing)

find_program(PYTHON3 python3 REQUIRED)
add_test(NAME localserver.Login COMMAND ${PYTHON3} ${dir}/Login_test.py $<TARGET_FILE:zozuv.localserver>)
add_dependencies(tests zozuv.localserver)
