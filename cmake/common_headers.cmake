# UseCommonHeaders(TARGET): the target's sources start with the standard library already read, which is a third of the time
# that most of them take to compile. UseCommonHeaders(TARGET TESTS) for tests, with their framework. Sources still include what
# they use.
set(STANDARD_HEADERS <algorithm> <array> <atomic> <bit> <cmath> <compare> <concepts> <coroutine> <cstddef>
  <cstdint> <cstring> <deque> <exception> <functional> <initializer_list> <iterator> <limits> <map> <memory> <mutex> <optional>
  <random> <span> <stdexcept> <string> <string_view> <tuple> <type_traits> <typeinfo> <unordered_map> <utility> <vector>)

function(UseCommonHeaders target)
  set(common common_headers)
  if("${ARGN}" STREQUAL TESTS)
    set(common common_test_headers)
  endif()
  target_precompile_headers(${target} REUSE_FROM ${common})
endfunction()

function(CommonHeaders name)
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/${name}.cpp CONTENT "")
  add_library(${name} STATIC EXCLUDE_FROM_ALL ${CMAKE_BINARY_DIR}/${name}.cpp)
  target_precompile_headers(${name} PRIVATE ${ARGN})
  # Precompiled headers differ each time. The compiler cache takes this sum instead, so all checkouts share it.
  file(CONFIGURE OUTPUT ${CMAKE_CURRENT_BINARY_DIR}/CMakeFiles/${name}.dir/cmake_pch.hxx.gch.sum
    CONTENT "${CMAKE_CXX_COMPILER_VERSION} ${GTest_VERSION} ${ARGN}")
endfunction()
CommonHeaders(common_headers ${STANDARD_HEADERS})
CommonHeaders(common_test_headers ${STANDARD_HEADERS} <gtest/gtest.h>)
target_link_libraries(common_test_headers PRIVATE GTest::gtest)
