# The rooms of src/ in the order in which they stand on each other: a room links only those before it.
set(SARVIK_ROOMS core platform script toolkit runtime kvml live connectors environment registry inspector px
    canvas containers behaviours tables charts gauges media controls trees stage dialogs editor viewer)

# The rooms up to and including `last` that have sources.
function(sarvik_rooms_up_to last result)
  set(rooms)
  foreach(room IN LISTS SARVIK_ROOMS)
    if(TARGET sarvik_${room})
      list(APPEND rooms sarvik_${room})
    endif()
    if(room STREQUAL last)
      break()
    endif()
  endforeach()
  set(${result} ${rooms} PARENT_SCOPE)
endfunction()

# A program made of the sources in `folder` and of the rooms up to `last`.
function(sarvik_program name last folder)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/${folder}/*.cpp)
  set(precompiled ${ARGN} sarvik_core)  # the target whose precompiled headers it takes
  list(GET precompiled 0 precompiled)
  sarvik_rooms_up_to(${last} rooms)
  add_executable(${name} ${sources})
  target_link_libraries(${name} PRIVATE ${rooms})
  target_precompile_headers(${name} REUSE_FROM ${precompiled})
endfunction()
