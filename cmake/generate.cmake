# Generate(TARGET KIND LISTS... [TO folder] [HEADERS | SOURCES] [ALSO names...] [ALSO_HEADERS names...]): turns text
# lists into C++ and adds it to TARGET, which is made when it doesn't exist. The list some/mail.abc becomes folder/mail.h
# and mail.cpp, or only one of them for kinds that write only HEADERS or SOURCES; without TO the folder is the list's own.
# ALSO: further pairs, made from all lists together. ALSO_HEADERS: further headers. LISTS may be patterns such as *.rec.
function(Generate target kind)
  cmake_parse_arguments(GEN "HEADERS;SOURCES" "TO" "ALSO;ALSO_HEADERS" ${ARGN})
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
  set(headers ${GEN_ALSO_HEADERS})
  if(NOT GEN_SOURCES)
    list(APPEND headers ${names})
  endif()
  if(NOT GEN_HEADERS)
    set(sources ${names})
  endif()
  list(TRANSFORM headers REPLACE "(.+)" "${folder}/\\1.h")
  list(TRANSFORM sources REPLACE "(.+)" "${folder}/\\1.cpp")

  list(TRANSFORM lists PREPEND ${CMAKE_CURRENT_SOURCE_DIR}/)
  add_custom_command(OUTPUT ${headers} ${sources} COMMAND generate ${kind} ${folder} ${lists}
    DEPENDS generate ${lists} COMMENT "Generating ${GEN_TO}" VERBATIM)
  if(NOT TARGET ${target})
    add_library(${target})
    set_target_properties(${target} PROPERTIES LINKER_LANGUAGE CXX)
    UseCommonHeaders(${target})
  endif()
  target_sources(${target} PRIVATE ${headers} ${sources})
endfunction()

# ListFunctions(TARGET HEADER LIST SIGNATURE PREFIX names...): writes the function LIST(), which HEADER declares, into
# TARGET. It lists the functions PREFIX_name of all names, as Found<SIGNATURE>. LIST may stand in a namespace.
function(ListFunctions target header list signature prefix)
  foreach(name ${ARGN})
    string(REPLACE "(" " ${prefix}_${name}(" declaration "${signature}")
    string(APPEND declarations "${declaration};\n")
    string(APPEND rows "      {\"${name}\", &${prefix}_${name}},\n")
  endforeach()
  if(list MATCHES "(.+)::(.+)")
    set(opening "namespace ${CMAKE_MATCH_1} {\n")
    set(closing "}\n")
    set(list ${CMAKE_MATCH_2})
  endif()
  set(file ${CMAKE_BINARY_DIR}/gen/lists/${list}.cpp)
  file(CONFIGURE OUTPUT ${file} @ONLY CONTENT [[
#include "@header@"

@opening@@declarations@
std::span<const Found<@signature@>> @list@() {
  static const Found<@signature@> found[] = {
@rows@  };
  return found;
}
@closing@]])
  target_sources(${target} PRIVATE ${file})
endfunction()
