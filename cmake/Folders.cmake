# One library a folder, one test program a library. Both take every .cpp below their folder, so a
# new class needs no change here; the link line says what a folder may use.

# Half of all compiling would go into these headers, which never change.
set(QUILL_HEADERS <algorithm> <functional> <map> <memory> <optional> <string> <string_view> <vector>
    <boost/json.hpp>)

# quill_precompile(TARGET [HEADERS...])
function(quill_precompile name)
    set(headers ${QUILL_HEADERS} ${ARGN})
    target_precompile_headers(${name} PRIVATE ${headers})
    # The compiler cache compares them by what they hold.
    target_compile_options(${name} PRIVATE "SHELL:-Xclang -fno-pch-timestamp")
endfunction()

# quill_library(NAME [FOLDERS a b ...] [LINKS ...] [PRIVATE ...]): the library NAME from all files below
# the folders, or below this one. LINKS are visible to whoever includes the library's headers, PRIVATE
# ones are not.
function(quill_library name)
    cmake_parse_arguments(ARG "" "" "FOLDERS;LINKS;PRIVATE" ${ARGN})
    if(NOT ARG_FOLDERS)
        set(ARG_FOLDERS .)
    endif()
    set(sources "")
    foreach(folder ${ARG_FOLDERS})
        file(GLOB_RECURSE found CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/${folder}/*.cpp)
        list(APPEND sources ${found})
    endforeach()
    # What the test of the borders reads.
    file(RELATIVE_PATH place ${CMAKE_SOURCE_DIR} ${CMAKE_CURRENT_SOURCE_DIR})
    set(folders ${ARG_FOLDERS})
    list(TRANSFORM folders PREPEND "${place}/")
    list(TRANSFORM folders REPLACE "/\\.$" "")
    set_property(GLOBAL APPEND_STRING PROPERTY QUILL_BORDERS
                 "${name}|${folders}|${ARG_LINKS};${ARG_PRIVATE}\n")
    if(sources)
        add_library(${name} STATIC ${sources})
        target_link_libraries(${name} PUBLIC ${ARG_LINKS} PRIVATE ${ARG_PRIVATE})
        target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR})
        quill_precompile(${name})
    else()
        add_library(${name} INTERFACE)
        target_link_libraries(${name} INTERFACE ${ARG_LINKS})
        target_include_directories(${name} INTERFACE ${CMAKE_SOURCE_DIR})
    endif()
endfunction()

# quill_tests(NAME [DRAWS] FOLDERS a b ... LINKS ... [PRECOMPILED ...]): the test program NAME from all
# tests below the folders. PRECOMPILED names the headers that most of them include. One that DRAWS
# isn't asked for leaks: graphics drivers never give back all of their memory.
function(quill_tests name)
    cmake_parse_arguments(ARG "DRAWS" "" "FOLDERS;LINKS;PRECOMPILED" ${ARGN})
    set(sources "")
    foreach(folder ${ARG_FOLDERS})
        file(GLOB_RECURSE found CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/${folder}/*.cpp)
        list(APPEND sources ${found})
    endforeach()
    if(NOT sources)
        return()
    endif()
    add_executable(${name} ${sources})
    target_link_libraries(${name} PRIVATE ${ARG_LINKS} leak_check GTest::gmock
                          GTest::gtest_main)
    target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR})
    quill_precompile(${name} <gmock/gmock.h> <gtest/gtest.h> ${ARG_PRECOMPILED})
    # Half of all compiling is tests. What they test is checked in full; they themselves needn't be.
    target_compile_options(${name} PRIVATE -O0 -fno-sanitize=undefined)
    add_test(NAME ${name} COMMAND ${name} --gtest_brief=1)
    set(leaks 1)
    if(ARG_DRAWS)
        set(leaks 0)
    endif()
    set_tests_properties(${name} PROPERTIES TIMEOUT 900 ENVIRONMENT
        "SDL_VIDEODRIVER=offscreen;SDL_AUDIODRIVER=dummy;ALSOFT_DRIVERS=null;ASAN_OPTIONS=detect_leaks=${leaks};QUILL_ROOT=${CMAKE_SOURCE_DIR}")
endfunction()
