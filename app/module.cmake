# libzozuv: everything in one library, which a phone's app loads.
add_library(zozuv.library SHARED ${dir}/Zozuv_main.cpp)
target_link_libraries(zozuv.library PRIVATE app game.bridge)

add_executable(zozuv.app ${dir}/Host_main.cpp)
target_link_libraries(zozuv.app PRIVATE zozuv.library)
target_include_directories(zozuv.app PRIVATE ${SDL2_INCLUDE_DIRS})

foreach(target zozuv.library zozuv.app)
  set_target_properties(${target} PROPERTIES OUTPUT_NAME zozuv)
  target_precompile_headers(${target} REUSE_FROM zozuv.std)
endforeach()
add_dependencies(zozuv.app assets)
