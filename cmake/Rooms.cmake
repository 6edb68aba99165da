# Rooms (docs/architecture.md): each is an object library, which may use the rooms that it names.

# The source files in folders and their sub-folders, without those that a room has taken already.
function(find_sources result)
    list(TRANSFORM ARGN APPEND /*.cpp OUTPUT_VARIABLE patterns)
    list(TRANSFORM patterns PREPEND ${CMAKE_CURRENT_SOURCE_DIR}/)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${patterns})
    get_property(taken GLOBAL PROPERTY TAKEN_SOURCES)
    list(REMOVE_ITEM sources "" ${taken})
    set_property(GLOBAL APPEND PROPERTY TAKEN_SOURCES ${sources})
    set(${result} ${sources} PARENT_SCOPE)
endfunction()

# The names of the folders in a folder.
function(find_folders result parent)
    cmake_path(ABSOLUTE_PATH parent)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${parent} ${parent}/*.cpp)
    list(FILTER sources INCLUDE REGEX /)
    list(TRANSFORM sources REPLACE "/.*" "")
    list(REMOVE_DUPLICATES sources)
    set(${result} ${sources} PARENT_SCOPE)
endfunction()

# Rooms and libraries with all the rooms that they use, lowest first: of an inline function the
# linker keeps the first copy, and the low rooms have the optimized one.
function(with_used_rooms result)
    set(all)
    foreach(library ${ARGN})
        get_property(used GLOBAL PROPERTY ROOMS_BELOW_${library})
        list(APPEND all ${used} ${library})
    endforeach()
    list(REMOVE_DUPLICATES all)
    set(${result} ${all} PARENT_SCOPE)
endfunction()

# room(name MODE mode FOLDERS folder... [USES room...]); Compiler.cmake lists the modes. A room
# in another room's folder is declared before that one. Folders without sources make no room.
function(room name)
    cmake_parse_arguments(ROOM "" MODE "FOLDERS;USES" ${ARGN})
    find_sources(sources ${ROOM_FOLDERS})
    if(NOT sources)
        return()
    endif()
    add_library(${name} OBJECT ${sources})
    compile_as(${name} ${ROOM_MODE})
    target_link_libraries(${name} PUBLIC ${ROOM_USES})
    with_used_rooms(below ${ROOM_USES})
    set_property(GLOBAL PROPERTY ROOMS_BELOW_${name} ${below})
endfunction()

# Links rooms and libraries into a program or shared library, and the rooms that those use.
function(link_rooms target)
    with_used_rooms(all ${ARGN})
    target_link_libraries(${target} PRIVATE ${all})
endfunction()
