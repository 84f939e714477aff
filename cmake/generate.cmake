# Generate(TARGET KIND LISTS... [TO folder] [HEADERS] [ALSO names...]): turns text lists into C++ and adds it to TARGET,
# which is made when it doesn't exist. The list some/mail.abc becomes folder/mail.h and mail.cpp; without TO the
# folder is the list's own. HEADERS: the kind writes no sources. ALSO: further pairs, made from all lists together.
# LISTS may be patterns such as *.rec.
function(Generate target kind)
  cmake_parse_arguments(GEN "HEADERS" "TO" "ALSO" ${ARGN})
  file(GLOB lists CONFIGURE_DEPENDS RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} ${GEN_UNPARSED_ARGUMENTS})
  if(NOT GEN_TO)
    file(RELATIVE_PATH GEN_TO ${CMAKE_SOURCE_DIR} ${CMAKE_CURRENT_SOURCE_DIR})
  endif()
  set(folder ${CMAKE_BINARY_DIR}/gen/${GEN_TO})
  set(names ${GEN_ALSO})
  foreach(list ${lists})
    cmake_path(GET list STEM name)
    list(APPEND names ${name})
  endforeach()
  list(TRANSFORM names PREPEND ${folder}/)
  set(headers ${names})
  list(TRANSFORM headers APPEND .h)
  set(sources ${names})
  list(TRANSFORM sources APPEND .cpp)
  if(GEN_HEADERS)
    set(sources "")
  endif()

  list(TRANSFORM lists PREPEND ${CMAKE_CURRENT_SOURCE_DIR}/)
  add_custom_command(OUTPUT ${headers} ${sources} COMMAND generate ${kind} ${folder} ${lists}
    DEPENDS generate ${lists} COMMENT "Generating ${GEN_TO}" VERBATIM)
  if(NOT TARGET ${target})
    add_library(${target} STATIC)
    set_target_properties(${target} PROPERTIES LINKER_LANGUAGE CXX)
  endif()
  target_sources(${target} PRIVATE ${headers} ${sources})
endfunction()
