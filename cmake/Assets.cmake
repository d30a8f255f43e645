# Packs assets/ into the build's own assets/: drawings become pictures, written sounds become waves, all else is
# copied. Every file is a step of its own, so only what changed is packed again, side by side.
find_program(RSVG_CONVERT rsvg-convert REQUIRED)  # tools/draw calls it

set(from ${CMAKE_SOURCE_DIR}/assets)
set(to ${CMAKE_BINARY_DIR}/assets)
file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${from} ${from}/*)
list(FILTER sources EXCLUDE REGEX "\\.table$")  # game/config makes one archive of them
list(FILTER sources EXCLUDE REGEX "(^|/)Palette\\.svg$|\\.md$")
set(packed "")
foreach(source ${sources})
  set(file ${source})
  set(uses "")
  set(also "")
  if(source MATCHES "\\.svg$")
    get_filename_component(folder ${source} DIRECTORY)
    file(GLOB palette CONFIGURE_DEPENDS ${from}/${folder}/Palette.svg)
    get_filename_component(folder "${folder}" NAME)
    get_filename_component(name ${source} NAME_WE)
    string(REGEX REPLACE "svg$" "png" file ${source})
    string(REGEX REPLACE "\\.svg$" "" drawing ${source})
    set(also ${drawing}@1x.pixels ${drawing}@2x.pixels)
    if(name STREQUAL folder)  # a sheet of many pictures
      string(REGEX REPLACE "svg$" "plist" sheet ${source})
      list(APPEND also ${sheet})
    endif()
    set(uses ${CMAKE_SOURCE_DIR}/tools/draw ${from}/Palette.svg ${palette} ${CMAKE_SOURCE_DIR}/engine/draw/Drawing.cpp)
    set(pack Python3::Interpreter ${CMAKE_SOURCE_DIR}/tools/draw ${from}/${source} ${to}/${file}
      COMMAND zozuv.pack ${to}/${file})
  elseif(source MATCHES "\\.notes$")
    string(REGEX REPLACE "notes$" "mp3" file ${source})
    string(REPLACE ".wav.mp3" ".wav" file ${file})
    set(uses ${CMAKE_SOURCE_DIR}/tools/sound)
    set(pack Python3::Interpreter ${uses} ${from}/${source} ${to}/${file})
  else()
    set(pack ${CMAKE_COMMAND} -E copy ${from}/${source} ${to}/${file})
  endif()
  get_filename_component(folder ${to}/${file} DIRECTORY)
  file(MAKE_DIRECTORY ${folder})
  list(TRANSFORM also PREPEND ${to}/)
  add_custom_command(OUTPUT ${to}/${file} ${also} COMMAND ${pack} DEPENDS ${from}/${source} ${uses}
    COMMENT "Packing ${file}" VERBATIM)
  list(APPEND packed ${to}/${file} ${also})
endforeach()

# Whether a file is there means something to the game, so none may outlive its source.
file(GLOB_RECURSE strays ${to}/*)
list(REMOVE_ITEM strays ${packed} ${to}/config/config.dat "")
if(strays)
  file(REMOVE ${strays})
endif()

add_custom_target(assets ALL DEPENDS ${packed})
add_dependencies(tests assets)
