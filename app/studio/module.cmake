# Both go through all screens, in the states that stand beside them.
file(GLOB_RECURSE pictures CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/game/*_pictures.cpp)
add_library(zozuv.states OBJECT ${pictures})
target_link_libraries(zozuv.states PRIVATE app)
target_precompile_headers(zozuv.states REUSE_FROM zozuv.std)

foreach(program Pictures Taps)
  string(TOLOWER ${program} name)
  add_executable(zozuv.${name} ${dir}/${program}_main.cpp)
  target_link_libraries(zozuv.${name} PRIVATE app.studio zozuv.states)
  set_target_properties(zozuv.${name} PROPERTIES OUTPUT_NAME ${name})
  target_precompile_headers(zozuv.${name} REUSE_FROM zozuv.std)
  add_dependencies(zozuv.${name} assets)
endforeach()
