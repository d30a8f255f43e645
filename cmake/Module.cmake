# module(FOLDER [USES module...] [LIBS library...] [TEST_USES module...] [TEST_LIBS library...] [TEST_PARTS number])
#
# Makes a static library of the folder's sources, named after the folder with dots for slashes (hall/room is
# hall.room), and beside it, where the folder has such files:
#   hall.room.test   from *_test.cpp; ctest runs it whole as hall.room, or where it takes long in so many parts at once,
#                    hall.room.1 and so on
#   hall.room.bench  from *_bench.cpp
# What *_pictures.cpp have goes into the programs behind tools/pictures and tools/taps (app/studio).
# A folder below a module belongs to it, unless it is a module itself. What is special about one folder (a
# generated table, a program of its own) stands in a module.cmake there, which is read last.

find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
find_package(Threads REQUIRED)
enable_testing()

add_library(zozuv.std STATIC ${CMAKE_SOURCE_DIR}/cmake/Std.cpp)
target_precompile_headers(zozuv.std PRIVATE ${CMAKE_SOURCE_DIR}/cmake/Std.h)
add_library(zozuv.std.test STATIC ${CMAKE_SOURCE_DIR}/cmake/Std.cpp)
target_precompile_headers(zozuv.std.test PRIVATE ${CMAKE_SOURCE_DIR}/cmake/Std.h <gmock/gmock.h> <gtest/gtest.h>)
target_link_libraries(zozuv.std.test PRIVATE GTest::gmock)
# Nobody waits for what tests do themselves, but everybody for their compiling: a Debug build doesn't optimise them.
set(test_options $<$<CONFIG:Debug>:-O0> -Wno-frame-larger-than)
target_compile_options(zozuv.std.test PRIVATE ${test_options})

add_custom_target(tests)
add_custom_target(benches)

find_package(Python3 REQUIRED COMPONENTS Interpreter)
# The first on the path may be a script that looks for the interpreter anew each time, which takes longer than a drawing.
execute_process(COMMAND ${Python3_EXECUTABLE} -c "import sys; print(sys.executable)" OUTPUT_VARIABLE python
  OUTPUT_STRIP_TRAILING_WHITESPACE COMMAND_ERROR_IS_FATAL ANY)
set_target_properties(Python3::Interpreter PROPERTIES IMPORTED_LOCATION ${python})

add_custom_target(includes ALL COMMAND Python3::Interpreter ${CMAKE_CURRENT_LIST_DIR}/Includes.py ${CMAKE_SOURCE_DIR}
  COMMENT "Comparing what modules include with what they may use" VERBATIM)
add_custom_target(texts ALL COMMAND Python3::Interpreter ${CMAKE_CURRENT_LIST_DIR}/Texts.py ${CMAKE_SOURCE_DIR}
  COMMENT "Looking up the texts that the code asks for" VERBATIM)

file(STRINGS ${CMAKE_CURRENT_LIST_DIR}/Modules.cmake modules REGEX "^module\\(")
list(TRANSFORM modules REPLACE "^module\\(([^ )]+).*" "\\1")

# The files of a folder whose names match, without those of modules below it.
function(module_files result folder pattern)
  file(GLOB_RECURSE files CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/${pattern})
  foreach(other ${modules})
    if(other MATCHES "^${folder}/")
      list(FILTER files EXCLUDE REGEX "^${CMAKE_SOURCE_DIR}/${other}/")
    endif()
  endforeach()
  set(${result} ${files} PARENT_SCOPE)
endfunction()

# The longest first, or the last of them would run alone.
function(run_tests name parts)
  foreach(part RANGE 1 ${parts})
    set(test ${name})
    if(parts GREATER 1)
      string(APPEND test .${part})
    endif()
    math(EXPR index "${part} - 1")
    add_test(NAME ${test} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
      COMMAND ${python} ${CMAKE_SOURCE_DIR}/cmake/RunTests.py $<TARGET_FILE:${name}.test>)
    set_tests_properties(${test} PROPERTIES COST ${parts} TIMEOUT 3600
      ENVIRONMENT "GTEST_TOTAL_SHARDS=${parts};GTEST_SHARD_INDEX=${index}")
  endforeach()
endfunction()

function(module folder)
  cmake_parse_arguments(ARG "" "TEST_PARTS" "USES;LIBS;TEST_USES;TEST_LIBS" ${ARGN})
  string(REPLACE "/" "." name ${folder})
  set(dir ${CMAKE_SOURCE_DIR}/${folder})
  if(NOT IS_DIRECTORY ${dir})
    message(FATAL_ERROR "cmake/Modules.cmake names the folder ${folder}, which doesn't exist")
  endif()

  module_files(sources ${folder} *.cpp)
  module_files(tests ${folder} *_test.cpp)
  module_files(benches ${folder} *_bench.cpp)
  module_files(mains ${folder} *_main.cpp)
  module_files(pictures ${folder} *_pictures.cpp)
  list(REMOVE_ITEM sources ${tests} ${benches} ${mains} ${pictures} "")

  if(sources)
    set(scope PUBLIC)
    add_library(${name} STATIC ${sources})
    target_precompile_headers(${name} REUSE_FROM zozuv.std)
  else()
    set(scope INTERFACE)
    add_library(${name} INTERFACE)
  endif()
  target_include_directories(${name} ${scope} ${CMAKE_SOURCE_DIR})
  string(REPLACE "/" "." uses "${ARG_USES}")
  string(REPLACE "/" "." test_uses "${ARG_TEST_USES}")
  target_link_libraries(${name} ${scope} ${uses} ${ARG_LIBS} Threads::Threads)

  if(tests)
    add_executable(${name}.test ${tests})
    target_precompile_headers(${name}.test REUSE_FROM zozuv.std.test)
    target_compile_options(${name}.test PRIVATE ${test_options})
    target_link_libraries(${name}.test PRIVATE ${name} ${test_uses} ${ARG_TEST_LIBS} GTest::gmock GTest::gtest_main)
    if(NOT ARG_TEST_PARTS)
      set(ARG_TEST_PARTS 1)
    endif()
    run_tests(${name} ${ARG_TEST_PARTS})
    add_dependencies(tests ${name}.test)
  endif()
  if(benches AND NOT ZOZUV_SANITIZE)
    add_executable(${name}.bench ${benches})
    target_precompile_headers(${name}.bench REUSE_FROM zozuv.std)
    target_link_libraries(${name}.bench PRIVATE ${name} ${test_uses} ${ARG_TEST_LIBS} benchmark::benchmark_main)
    add_dependencies(benches ${name}.bench)
  endif()
  if(EXISTS ${dir}/module.cmake)
    include(${dir}/module.cmake)
  endif()
endfunction()
