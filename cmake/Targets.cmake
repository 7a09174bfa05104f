# How a folder becomes a target. Every folder's files are found by themselves, so a new class needs no line here.

add_library(tessel_options INTERFACE)
# The three plug-in libraries live in one process, each with its own registry and statics. Without
# -fno-gnu-unique the dynamic linker merges the static members of their templates and never unloads them.
target_compile_options(tessel_options INTERFACE
  -fvisibility=hidden -fvisibility-inlines-hidden -ffp-contract=off
  -Wall -Wextra -Wno-unused-parameter -Wnon-virtual-dtor -Woverloaded-virtual)
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
  target_compile_options(tessel_options INTERFACE -fno-gnu-unique)
  set(TESSEL_VECTORS -fvect-cost-model=dynamic)
else() # Clang does both by itself, and would warn of what is said to GCC
  target_compile_options(tessel_options INTERFACE -Wno-unknown-warning-option -Wno-unknown-pragmas
    -Wno-inconsistent-missing-override -Wno-missing-braces)
endif()
target_compile_definitions(tessel_options INTERFACE _FILE_OFFSET_BITS=64) # else 32 bits don't see every file
target_link_options(tessel_options INTERFACE -fuse-ld=lld)
target_include_directories(tessel_options INTERFACE
  ${PROJECT_SOURCE_DIR} ${PROJECT_SOURCE_DIR}/Source/Common ${PROJECT_SOURCE_DIR}/platform/windows)
string(REGEX MATCH "86" TESSEL_X86 "${CMAKE_SYSTEM_PROCESSOR}") # x86_64 and i686
if(TESSEL_X86)
  target_compile_options(tessel_options INTERFACE -msse2 -mfpmath=sse) # which only 64 bits have by themselves
else()
  target_include_directories(tessel_options INTERFACE ${PROJECT_SOURCE_DIR}/platform/arm)
  target_compile_options(tessel_options INTERFACE -Wno-psabi) # notes on what GCC 10 changed
endif()
if(TESSEL_SANITIZE)
  target_compile_options(tessel_options INTERFACE -fsanitize=${TESSEL_SANITIZE} -fno-sanitize-recover=all)
  target_link_options(tessel_options INTERFACE -fsanitize=${TESSEL_SANITIZE})
endif()
find_package(Threads REQUIRED)

# tessel_objects(NAME FOLDER [SIGNAL] [ONLY regex] [WITHOUT regex] [EXTERNAL libraries] [NEEDS folders' targets]):
# the folder's sources as objects, which whoever links NAME gets whole, with those of the folders it needs. An
# archive would drop the files that only register classes. SIGNAL marks folders whose loops run over samples: the
# compiler takes several at once.
function(tessel_objects name folder)
  cmake_parse_arguments(ARG "SIGNAL" "ONLY;WITHOUT" "EXTERNAL;NEEDS" ${ARGN})
  file(GLOB sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  if(ARG_ONLY)
    list(FILTER sources INCLUDE REGEX "${ARG_ONLY}")
  endif()
  if(ARG_WITHOUT)
    list(FILTER sources EXCLUDE REGEX "${ARG_WITHOUT}")
  endif()
  add_library(${name} INTERFACE)
  target_link_libraries(${name} INTERFACE tessel_options tessel_windows ${ARG_EXTERNAL} ${ARG_NEEDS})
  if(sources)
    add_library(${name}_compiled OBJECT ${sources})
    target_link_libraries(${name}_compiled PRIVATE tessel_options ${ARG_EXTERNAL})
    if(ARG_SIGNAL)
      target_compile_options(${name}_compiled PRIVATE ${TESSEL_VECTORS} -fno-trapping-math)
    endif()
    target_sources(${name} INTERFACE $<TARGET_OBJECTS:${name}_compiled>)
  endif()
endfunction()

# tessel_test(FOLDER [PARTS number] LIBRARIES ...): the tests of tests/FOLDER as one program. Files that end in
# ThreadsTest.cpp make a program of their own, the only one that the thread sanitizer's build holds; files that don't
# end in Test.cpp help both. PARTS is for what takes long: these tests start first, dealt out to several processes.
function(tessel_test folder)
  cmake_parse_arguments(ARG "" "PARTS" "LIBRARIES" ${ARGN})
  string(REPLACE "/" "_" name "test_${folder}")
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/${folder}/*.cpp)
  set(threaded ${sources})
  list(FILTER threaded INCLUDE REGEX "ThreadsTest\\.cpp$")
  list(FILTER sources EXCLUDE REGEX "ThreadsTest\\.cpp$")
  set(helpers ${sources})
  list(FILTER helpers EXCLUDE REGEX "Test\\.cpp$")
  if(threaded)
    list(APPEND threaded ${helpers})
  endif()
  if(TESSEL_SANITIZE STREQUAL "thread")
    set(sources "")
  endif()
  foreach(kind IN ITEMS sources threaded)
    if(${kind})
      set(program ${name})
      if(kind STREQUAL "threaded")
        set(program ${name}_threads)
      endif()
      add_executable(${program} ${${kind}})
      target_compile_options(${program} PRIVATE -Og) # they run for a moment, and compile a quarter faster
      target_link_libraries(${program} PRIVATE ${ARG_LIBRARIES} GTest::gtest GTest::gtest_main)
      target_precompile_headers(${program} REUSE_FROM tests_precompiled)
      # Paths only where they are used: in every command they would keep compiler caches from sharing results.
      foreach(source IN LISTS ${kind})
        set(paths "")
        file(STRINGS ${source} uses_fixtures REGEX TEST_FIXTURES LIMIT_COUNT 1)
        if(uses_fixtures)
          list(APPEND paths TEST_FIXTURES="${CMAKE_CURRENT_SOURCE_DIR}/${folder}/fixtures")
        endif()
        file(STRINGS ${source} uses_locales REGEX CommaLocale LIMIT_COUNT 1)
        if(uses_locales)
          list(APPEND paths TEST_LOCALES="${locales}")
        endif()
        set_source_files_properties(${source} PROPERTIES COMPILE_DEFINITIONS "${paths}")
      endforeach()
      if(ARG_PARTS)
        foreach(part RANGE 1 ${ARG_PARTS})
          math(EXPR index "${part} - 1")
          tessel_run(${program} ${program}_${part} GTEST_TOTAL_SHARDS=${ARG_PARTS} GTEST_SHARD_INDEX=${index})
        endforeach()
      else()
        tessel_run(${program} ${program})
      endif()
    endif()
  endforeach()
endfunction()

# tessel_run(PROGRAM NAME [VARIABLE=value ...]): the program as a test. With variables it is a part of something long,
# and starts early. Both sanitizers' tests run together, so those of the thread sanitizer say so; there the long ones take
# minutes, and come first of all.
function(tessel_run program name)
  set(cost 1000)
  if(TESSEL_SANITIZE STREQUAL "thread")
    string(APPEND name "_tsan")
    set(cost 2000)
  endif()
  add_test(NAME ${name} COMMAND ${program})
  # Left on, the leak check takes one in 256 blocks of libraries' thread-local data for something else, and crashes.
  set_tests_properties(${name} PROPERTIES ENVIRONMENT "ASAN_OPTIONS=intercept_tls_get_addr=0;${ARGN}")
  if(ARGN)
    set_tests_properties(${name} PROPERTIES COST ${cost})
  endif()
endfunction()
