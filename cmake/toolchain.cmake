# How everything is compiled: warnings, sanitizers, and the quick tools where they are present.
add_compile_options(-Wall -Wextra -Wno-missing-field-initializers -Wno-overloaded-virtual -Wno-inconsistent-missing-override -fno-plt)
add_compile_definitions(QT_NO_CAST_TO_ASCII QT_NO_KEYWORDS QT_NO_FOREACH)
set(CMAKE_CXX_FLAGS_DEBUG -g1)  # lines in stack traces, at a fraction of the time
set(CMAKE_CXX_FLAGS_RELEASE "-O2 -DNDEBUG")

if(SARVIK_SANITIZE)
  add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer -O1)
  add_compile_options(-fsanitize-coverage=inline-8bit-counters,pc-table)  # guides tools/fuzz
  add_link_options(-fsanitize=address,undefined)
endif()

# Compiled once: what nearly every file includes, and what nearly every file above the toolkit includes.
set(SARVIK_PRECOMPILED
    <QBrush> <QByteArray> <QColor> <QDateTime> <QHash> <QImage> <QPainter> <QPainterPath>
    <QRegularExpression> <QSet> <QString> <QStringList> <QTransform>
    <algorithm> <any> <array> <cmath> <deque> <functional> <memory> <optional> <unordered_map> <unordered_set> <variant> <vector>)
set(SARVIK_PRECOMPILED_TOOLKIT
    ${SARVIK_PRECOMPILED} <core/class_info.h> <core/error.h> <core/factory.h> <core/function.h> <core/list.h>
    <core/observable_list.h> <core/watch.h> <core/xml.h> <toolkit/container.h>)

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

# Paths are made relative to the checkout, so that several checkouts share one cache.
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER
      ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_INODECACHE=1
      CCACHE_PCH_EXTSUM=1 "CCACHE_SLOPPINESS=pch_defines,time_macros" ${CCACHE})
  add_compile_options("SHELL:-Xclang -fno-pch-timestamp")
  set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -Xclang -include-pch -Xclang <PCH_FILE>)  # the one path that it rewrites
endif()

# Precompiled headers hold the path of their checkout. The cache therefore never keeps them, and knows them by
# the list of headers that it finds beside them.
function(sarvik_precompile target)
  target_precompile_headers(${target} PRIVATE ${ARGN})
  set(folder ${CMAKE_CURRENT_BINARY_DIR}/CMakeFiles/${target}.dir)
  file(CONFIGURE OUTPUT ${folder}/cmake_pch.hxx.pch.sum CONTENT "${ARGN} ${Qt6_VERSION}")
endfunction()
