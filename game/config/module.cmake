# The packaged archive, from the tables in assets/config.
find_package(Python3 REQUIRED COMPONENTS Interpreter)
file(GLOB tables CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/assets/config/*.table)
set(archive ${CMAKE_BINARY_DIR}/assets/config/config.dat)
file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/assets/config)
add_custom_command(OUTPUT ${archive} COMMAND Python3::Interpreter ${dir}/pack 1.46.2.0 ${archive} ${tables}
  DEPENDS ${dir}/pack ${tables} COMMENT "Packing config/config.dat" VERBATIM)
add_custom_target(game.config.archive DEPENDS ${archive})
add_dependencies(game.config game.config.archive)
