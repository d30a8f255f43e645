# Packs assets/ into the build's own assets/: drawings become pictures, written sounds become waves, all else is
# copied. Every file is a step of its own, so only what changed is packed again, side by side.
find_program(RSVG_CONVERT rsvg-convert REQUIRED)

set(from ${CMAKE_SOURCE_DIR}/assets)
set(to ${CMAKE_BINARY_DIR}/assets)
file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${from} ${from}/*)
list(FILTER sources EXCLUDE REGEX "\\.table$")  # game/config makes one archive of them
set(packed "")
foreach(source ${sources})
  set(file ${source})
  set(uses "")
  set(finer "")
  if(source MATCHES "\\.svg$")
    string(REGEX REPLACE "svg$" "png" file ${source})
    string(REGEX REPLACE "\\.svg$" "@2x.png" finer ${source})  # for frames with more pixels than units
    set(pack ${RSVG_CONVERT} -o ${to}/${file} ${from}/${source}
      COMMAND ${RSVG_CONVERT} --zoom 2 -o ${to}/${finer} ${from}/${source})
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
  list(TRANSFORM finer PREPEND ${to}/)
  add_custom_command(OUTPUT ${to}/${file} ${finer} COMMAND ${pack} DEPENDS ${from}/${source} ${uses}
    COMMENT "Packing ${file}" VERBATIM)
  list(APPEND packed ${to}/${file} ${finer})
endforeach()

# Whether a file is there means something to the game, so none may outlive its source.
file(GLOB_RECURSE strays ${to}/*)
list(REMOVE_ITEM strays ${packed} ${to}/config/config.dat "")
if(strays)
  file(REMOVE ${strays})
endif()

add_custom_target(assets ALL DEPENDS ${packed})
add_dependencies(tests assets)
