# Room(NAME [DEPS other rooms and libraries...]): the folder's sources become the library NAME,
# its *_test.cpp files the test program NAME_test, its *_bench.cpp files the program NAME_bench.
# With the preset "fuzz" (needs clang) its *_fuzz.cpp files become NAME_fuzz, which throws random bytes at parsers:
# build/fuzz/core/bundle/bundle_fuzz -max_total_time=300
# Its *_sample.cpp files show its windows with something in them (program/window_samples.h); like tests they may look higher.
# The layout texts (*.ui) in it become headers: some/mail.ui gives "some/mail_ui.h".
# Room(NAME WITH folder...): these folders belong to the room too, for parts that can't do without each other.
# Room(NAME IN_GAME ...): the room adds something to the game, in its function void InGame_NAME().
# A room sees only what its DEPS offer, so a lower floor can't reach into an upper one at link time.
function(Room name)
  cmake_parse_arguments(ROOM "IN_GAME" "" "DEPS;TEST_DEPS;WITH" ${ARGN})
  list(TRANSFORM ROOM_WITH APPEND /*.cpp)
  file(GLOB sources CONFIGURE_DEPENDS *.cpp ${ROOM_WITH})
  set(tests ${sources})
  set(benches ${sources})
  set(fuzzers ${sources})
  set(samples ${sources})
  list(FILTER tests INCLUDE REGEX "_test\\.cpp$")
  list(FILTER benches INCLUDE REGEX "_bench\\.cpp$")
  list(FILTER fuzzers INCLUDE REGEX "_fuzz\\.cpp$")
  list(FILTER samples INCLUDE REGEX "_sample\\.cpp$")
  target_sources(window_samples PRIVATE ${samples})
  list(FILTER sources EXCLUDE REGEX "_(test|bench|fuzz|sample|main)\\.cpp$")
  if(sources)
    add_library(${name} STATIC ${sources})
    target_link_libraries(${name} PUBLIC ${ROOM_DEPS})
  else()
    add_library(${name} INTERFACE)
    target_link_libraries(${name} INTERFACE ${ROOM_DEPS})
  endif()
  foreach(used ${ROOM_DEPS})
    set_property(GLOBAL APPEND PROPERTY ROOM_USES "${name} ${used}")
  endforeach()
  file(RELATIVE_PATH folder ${CMAKE_SOURCE_DIR} ${CMAKE_CURRENT_SOURCE_DIR})
  string(REGEX REPLACE "/.*" "" floor ${folder})
  set_property(GLOBAL PROPERTY FLOOR_OF_${name} ${floor})
  if(floor IN_LIST GAME_FLOORS)
    target_link_libraries(game_rooms INTERFACE ${name})
    list(FILTER sources INCLUDE REGEX "_walk\\.cpp$")
    list(TRANSFORM sources REPLACE ".*/(.+)_walk\\.cpp" "\\1")
    set_property(GLOBAL APPEND PROPERTY WALKS ${sources})
  endif()
  if(ROOM_IN_GAME)
    set_property(GLOBAL APPEND PROPERTY ROOMS_IN_GAME ${name})
  endif()
  file(GLOB layouts CONFIGURE_DEPENDS *.ui)
  if(layouts)
    set_property(GLOBAL APPEND PROPERTY ALL_LAYOUTS ${layouts})
    add_dependencies(${name} layouts)
  endif()
  if(tests)
    add_executable(${name}_test ${tests})
    target_link_libraries(${name}_test PRIVATE ${name} ${ROOM_TEST_DEPS} GTest::gtest_main)
    gtest_discover_tests(${name}_test DISCOVERY_MODE PRE_TEST TEST_PREFIX ${name}.
      WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} PROPERTIES TIMEOUT 120)
  endif()
  if(benches)
    add_executable(${name}_bench EXCLUDE_FROM_ALL ${benches})
    target_link_libraries(${name}_bench PRIVATE ${name} ${ROOM_TEST_DEPS} benchmark::benchmark_main)
    add_dependencies(bench_all ${name}_bench)
  endif()
  if(fuzzers AND FUZZ)
    add_executable(${name}_fuzz EXCLUDE_FROM_ALL ${fuzzers})
    target_link_libraries(${name}_fuzz PRIVATE ${name} ${ROOM_TEST_DEPS} -fsanitize=fuzzer)
  endif()
endfunction()

# Rooms that use each other in a circle would still link; here they end the build, with their names.
function(RefuseCircles)
  get_property(uses GLOBAL PROPERTY ROOM_USES)
  list(JOIN uses "\n" pairs)
  file(WRITE ${CMAKE_BINARY_DIR}/rooms.txt "${pairs}\n")
  execute_process(COMMAND tsort ${CMAKE_BINARY_DIR}/rooms.txt
    OUTPUT_QUIET ERROR_VARIABLE circle RESULT_VARIABLE failed)
  if(failed)
    message(FATAL_ERROR "Rooms use each other in a circle:\n${circle}")
  endif()
endfunction()

# A room uses only its own floor and those below it. What only its tests use may lie higher.
function(RefuseHigherFloors)
  get_property(uses GLOBAL PROPERTY ROOM_USES)
  foreach(pair ${uses})
    string(REPLACE " " ";" pair ${pair})
    list(GET pair 0 room)
    list(GET pair 1 used)
    get_property(own GLOBAL PROPERTY FLOOR_OF_${room})
    get_property(other GLOBAL PROPERTY FLOOR_OF_${used})
    list(FIND FLOORS "${own}" own_height)
    list(FIND FLOORS "${other}" other_height)
    if(other_height GREATER own_height)
      message(FATAL_ERROR "The room ${room} (${own}) uses ${used}, which lies higher (${other}).")
    endif()
  endforeach()
endfunction()

# Layouts may copy and contain each other, so the headers of all rooms are made together. Unchanged ones stay untouched.
function(GenerateLayouts)
  get_property(layouts GLOBAL PROPERTY ALL_LAYOUTS)
  if(NOT layouts)
    return()
  endif()
  list(TRANSFORM layouts REPLACE "^${CMAKE_SOURCE_DIR}/" "")
  list(TRANSFORM layouts REPLACE "^(.*)\\.ui$" "${CMAKE_BINARY_DIR}/gen/\\1_ui.h" OUTPUT_VARIABLE headers)
  add_custom_command(OUTPUT ${headers} COMMAND generate layouts ${CMAKE_BINARY_DIR}/gen ${layouts}
    DEPENDS generate ${layouts} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} COMMENT "Generating layouts" VERBATIM)
  add_custom_target(layouts DEPENDS ${headers})
  # What only the game knows, such as the fields of its components, is checked by building every layout once.
  set(checked ${CMAKE_BINARY_DIR}/layouts.checked)
  add_custom_command(OUTPUT ${checked} COMMAND check_layouts COMMAND ${CMAKE_COMMAND} -E touch ${checked}
    DEPENDS check_layouts ${layouts} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} COMMENT "Checking layouts" VERBATIM)
  add_custom_target(checked_layouts ALL DEPENDS ${checked})
endfunction()

# Every room of the floors that the game is made of, for the program that puts it together.
set(GAME_FLOORS game ui client features)
add_library(game_rooms INTERFACE)

# Linked as whole files, for nothing calls them: they name themselves.
add_library(window_samples OBJECT)
target_link_libraries(window_samples PRIVATE client_program)

find_package(benchmark REQUIRED)
add_custom_target(bench_all)
