# Its package asks for feature macros that a precompiled header can't share; glibc needs none of them.
set_property(TARGET PkgConfig::SDL2 PROPERTY INTERFACE_COMPILE_OPTIONS "")
pkg_check_modules(ZSTD REQUIRED IMPORTED_TARGET libzstd)
pkg_check_modules(PICTURES REQUIRED IMPORTED_TARGET libpng libjpeg libwebp)
target_link_libraries(engine.draw PRIVATE PkgConfig::ZSTD PkgConfig::PICTURES)

# The build packs drawings with it (cmake/Assets.cmake).
add_executable(zozuv.pack ${dir}/Pack_main.cpp)
target_link_libraries(zozuv.pack PRIVATE engine.draw)
target_precompile_headers(zozuv.pack REUSE_FROM zozuv.std)
