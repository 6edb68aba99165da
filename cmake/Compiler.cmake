# The compiler's options, its cache and the precompiled headers. No option may hold a path of the
# checkout, or a second checkout misses the cache: standin/Paths.h has the paths.

if(NOT CMAKE_CXX_COMPILER_ID STREQUAL Clang)
    message(FATAL_ERROR "The build needs clang. Delete this folder and run: cmake --preset default")
endif()

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_CXX_SCAN_FOR_MODULES OFF)

# Designated initializers name only the fields that matter.
add_compile_options(-Wall -Wextra -Werror -Wno-missing-field-initializers)
# The standard library uses a deprecated function of its own in std::stable_sort.
add_compile_options(-Wno-deprecated-declarations)
# Power values that players see are plain single-precision sums: no fused steps.
add_compile_options(-ffp-contract=off)
if(CMAKE_BUILD_TYPE STREQUAL Debug)
    # Without cmake/compile, which shortens the sources' paths: a debugger needs them whole.
    set(optimization -O0)
else()
    file(RELATIVE_PATH way_up ${PROJECT_BINARY_DIR} ${PROJECT_SOURCE_DIR})
    string(REGEX REPLACE "/$" "" way_up ${way_up})
    set(CMAKE_CXX_COMPILER_LAUNCHER
        ${CMAKE_CURRENT_LIST_DIR}/compile ${PROJECT_SOURCE_DIR} ${PROJECT_BINARY_DIR} ${way_up})
    set(optimization -O2)
    # Line tables are enough for stack traces.
    add_compile_options(-g1)
endif()
# The same for programs and libraries, which share objects and precompiled headers.
add_compile_options(-fPIC -pthread)
# The linker's threads would triple its processor time, and save nothing in a parallel build.
add_link_options(-fuse-ld=mold -Wl,--no-threads -pthread)
include_directories(${PROJECT_SOURCE_DIR})

option(VELNOR_SANITIZE "Build with AddressSanitizer and UndefinedBehaviorSanitizer" OFF)
if(VELNOR_SANITIZE)
    set(optimization -O1)
    add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined)
    add_link_options(-fsanitize=address,undefined)
endif()
if(VELNOR_SANITIZE OR CMAKE_BUILD_TYPE STREQUAL Debug)
    # The standard library checks indices and empty optionals.
    add_compile_definitions(_GLIBCXX_ASSERTIONS)
endif()
option(VELNOR_FUZZ "Link the fuzzer into the programs of tests/fuzz" OFF)
if(VELNOR_FUZZ)
    add_compile_options(-fsanitize=fuzzer-no-link)
endif()

# A way to compile: a header of cmake/precompiled, and the options that it was compiled with.
function(compile_mode mode header)
    set(empty ${PROJECT_BINARY_DIR}/Empty.cpp)
    file(CONFIGURE OUTPUT ${empty} CONTENT "")
    add_library(mode_${mode} OBJECT EXCLUDE_FROM_ALL ${empty})
    target_precompile_headers(mode_${mode} PRIVATE <cmake/precompiled/${header}>)
    target_compile_options(mode_${mode} PRIVATE ${ARGN})
endfunction()

# Code that runs for every node, reply or record is optimized. Screens and tests only arrange
# such code, and compile several times faster without. The preset "release" optimizes all.
compile_mode(optimized Standard.h ${optimization})
compile_mode(data Data.h ${optimization})
compile_mode(plain Standard.h)
compile_mode(screen Screen.h)
compile_mode(test Test.h -DGTEST_HAS_PTHREAD=1)
compile_mode(screen_test ScreenTest.h -DGTEST_HAS_PTHREAD=1)

function(compile_as target mode)
    get_target_property(options mode_${mode} COMPILE_OPTIONS)
    set_target_properties(${target} PROPERTIES COMPILE_OPTIONS "${options}")
    target_precompile_headers(${target} REUSE_FROM mode_${mode})
endfunction()
