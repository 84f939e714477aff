# Read by cpack itself, so that a package never has the number of an earlier one.
file(READ ${CMAKE_CURRENT_LIST_DIR}/../content/Config.bytes settings)
string(JSON CPACK_PACKAGE_VERSION GET ${settings} version)
