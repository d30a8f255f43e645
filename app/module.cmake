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

# A host in plain C finds what the library exports.
add_executable(zozuv.host ${dir}/test/Host.c)
target_link_libraries(zozuv.host PRIVATE zozuv.library)
set_target_properties(zozuv.host PROPERTIES LINKER_LANGUAGE CXX) # the library wants the sanitizers' part for C++
add_test(NAME app.Host.KnowsTheLibraryByItsNames COMMAND zozuv.host)
add_dependencies(app.test zozuv.host)

# So does a phone's app. The program doesn't lie beside the packaged files, as the system's own doesn't there.
find_package(JNI REQUIRED COMPONENTS JVM)
add_executable(zozuv.phone ${dir}/test/Phone_main.cpp)
target_include_directories(zozuv.phone PRIVATE ${JNI_INCLUDE_DIRS})
target_compile_definitions(zozuv.phone PRIVATE ASSETS="${CMAKE_BINARY_DIR}/assets")
target_link_libraries(zozuv.phone PRIVATE zozuv.library PkgConfig::SDL2 ${CMAKE_DL_LIBS})
set_target_properties(zozuv.phone PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/phone)
add_test(NAME app.Phone.StartsTheClient COMMAND zozuv.phone)
add_dependencies(app.test zozuv.phone assets)
