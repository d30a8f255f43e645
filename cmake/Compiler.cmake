# One set of flags for every module, so that they can share one precompiled header.
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_CXX_VISIBILITY_PRESET hidden)
# Line tables only: they are for stack traces, and whole debug info doubles the build's time.
set(CMAKE_CXX_FLAGS_DEBUG "-g1 -O1")
# By hand rather than by property, which would give programs -fPIE and so a precompiled header of their own.
add_compile_options(-fPIC)

set(ZOZUV_SANITIZE "" CACHE STRING "Sanitizers to build with, as -fsanitize takes them")

add_compile_options(-Wall -Wextra -Werror)
# A screen tells its base class where its widgets will stand, which is taken for a use of them; and some functions that
# hosts know by their C names give back C++ strings.
add_compile_options(-Wno-uninitialized -Wno-return-type-c-linkage)
if(NOT ZOZUV_SANITIZE)
  # What is larger than 16 KB lives on the heap: the stacks of a phone's threads are small. The sanitizers' own frames
  # are larger than what was written, so they can't tell.
  add_compile_options(-Wframe-larger-than=16384)
endif()
if(ZOZUV_SANITIZE)
  add_compile_options(-fsanitize=${ZOZUV_SANITIZE} -fno-omit-frame-pointer)
  add_link_options(-fsanitize=${ZOZUV_SANITIZE})
  if(ZOZUV_SANITIZE MATCHES undefined)
    add_compile_options(-fno-sanitize-recover=undefined)
  endif()
endif()

find_program(LLD ld.lld)
if(LLD)
  add_link_options(-fuse-ld=lld)
endif()
