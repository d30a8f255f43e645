# Its package asks for feature macros that a precompiled header can't share; glibc needs none of them.
set_property(TARGET PkgConfig::SDL2 PROPERTY INTERFACE_COMPILE_OPTIONS "")
