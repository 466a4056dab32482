# The rooms of src/ in the order in which they stand on each other: a room includes and links only those before it.
set(SARVIK_ROOMS
    core platform script toolkit
    runtime kvml live dashboard
    connectors environment registry inspector
    sheets px behaviours docking canvas containers tables charts gauges media controls trees
    stage dialogs editor
    viewer)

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

# The sources of one folder are compiled as one unit: what a file costs is mostly its headers. Names in unnamed
# namespaces must therefore differ within a folder.
function(sarvik_compile_in_units target)
  set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
  get_target_property(sources ${target} SOURCES)
  foreach(source IN LISTS sources)
    cmake_path(ABSOLUTE_PATH source)
    cmake_path(GET source PARENT_PATH folder)
    cmake_path(RELATIVE_PATH folder BASE_DIRECTORY ${CMAKE_CURRENT_SOURCE_DIR})
    string(MAKE_C_IDENTIFIER "of_${folder}" unit)
    set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${unit})
  endforeach()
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
  sarvik_compile_in_units(${name})
endfunction()
