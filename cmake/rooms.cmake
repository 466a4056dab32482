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
# (CMake's own units name their sources by absolute paths, which no two checkouts share in the compiler's cache.)
function(sarvik_compile_in_units target)
  get_target_property(sources ${target} SOURCES)
  set(units)
  foreach(source IN LISTS sources)
    cmake_path(ABSOLUTE_PATH source)
    cmake_path(RELATIVE_PATH source BASE_DIRECTORY ${CMAKE_SOURCE_DIR})
    cmake_path(GET source PARENT_PATH folder)
    string(REPLACE / - unit ${folder})
    list(APPEND units ${unit})
    string(APPEND text_${unit} "#include \"${source}\"\n")
  endforeach()
  list(REMOVE_DUPLICATES units)
  set_target_properties(${target} PROPERTIES SOURCES "")
  foreach(unit IN LISTS units)
    set(file ${CMAKE_BINARY_DIR}/units/${target}/${unit}.cpp)
    file(CONFIGURE OUTPUT ${file} CONTENT "${text_${unit}}")
    target_sources(${target} PRIVATE ${file})
  endforeach()
  target_compile_options(${target} PRIVATE "SHELL:-iquote ${CMAKE_SOURCE_DIR}")
endfunction()

# What the program loads while it runs is built with it.
function(sarvik_needs_modules name)
  if(TARGET sarvik-video)
    add_dependencies(${name} sarvik-video)
  endif()
endfunction()

# A program made of the sources in `folder` and of the rooms up to `last`.
function(sarvik_program name last folder)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/${folder}/*.cpp)
  set(precompiled ${ARGN} sarvik_toolkit_headers)  # the target whose precompiled headers it takes
  list(GET precompiled 0 precompiled)
  sarvik_rooms_up_to(${last} rooms)
  add_executable(${name} ${sources})
  target_link_libraries(${name} PRIVATE ${rooms})
  target_precompile_headers(${name} REUSE_FROM ${precompiled})
  sarvik_compile_in_units(${name})
  sarvik_needs_modules(${name})
endfunction()
