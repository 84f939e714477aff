# The game on other machines: `cmake --install build/release --prefix FOLDER`, or a Debian package in build/release, which
# `cpack --config build/release/package.cmake` makes. The program finds its files by where it lies itself
# (engine/content/installation.h).
add_custom_target(game ALL)
add_dependencies(game client packed_assets)

set(share share/merge-defence)
install(TARGETS client RUNTIME DESTINATION bin)
install(FILES ${DEPLOYMENT} DESTINATION ${share} RENAME deployment.txt)
install(DIRECTORY ${CMAKE_BINARY_DIR}/ab DESTINATION ${share})

# These files also lie beside the bundles: when the bundles are damaged, the start still has to say so.
install(FILES content/Config.bytes DESTINATION ${share}/content)
install(FILES ${CMAKE_BINARY_DIR}/content/Config/ResBin/StartupTextConfig DESTINATION ${share}/content/Config/ResBin)
install(DIRECTORY content/fonts DESTINATION ${share}/content)
install(DIRECTORY client/startup DESTINATION ${share}/client FILES_MATCHING PATTERN *.ui)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS client/startup/startup.ui)
file(STRINGS client/startup/startup.ui lines REGEX " img=")
list(TRANSFORM lines REPLACE ".* img=([^ ]+).*" "\\1" OUTPUT_VARIABLE pictures)
list(REMOVE_DUPLICATES pictures)
foreach(size art large)
  foreach(picture ${pictures} sunflower)
    install(FILES content/${size}/${picture}.png DESTINATION ${share}/content/${size} OPTIONAL)
  endforeach()
endforeach()
install(FILES content/art/pictures.txt DESTINATION ${share}/content/art)

# On which terms the game may be passed on, in the place where Debian and players look for that: most of what the terms are
# about lies inside the bundles and the program.
file(GLOB licences CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR} */*/LICENCE.txt)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${licences})
execute_process(COMMAND tail -n +1 ${licences} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} OUTPUT_FILE ${CMAKE_BINARY_DIR}/copyright)
install(FILES ${CMAKE_BINARY_DIR}/copyright DESTINATION share/doc/merge-defence)

install(FILES cmake/merge-defence.desktop DESTINATION share/applications)
install(FILES content/art/sunflower.png DESTINATION share/icons/hicolor/128x128/apps RENAME merge-defence.png)
install(FILES content/large/sunflower.png DESTINATION share/icons/hicolor/512x512/apps RENAME merge-defence.png)

set(CPACK_PROJECT_CONFIG_FILE ${CMAKE_SOURCE_DIR}/cmake/package_version.cmake)
set(CPACK_OUTPUT_CONFIG_FILE ${CMAKE_BINARY_DIR}/package.cmake)  # by its usual name it would forbid a room "package"
set(CPACK_PACKAGE_DIRECTORY ${CMAKE_BINARY_DIR})
set(CPACK_GENERATOR DEB)
set(CPACK_PACKAGE_NAME merge-defence)
set(CPACK_PACKAGE_DESCRIPTION_SUMMARY "Merge plants, and defend the garden with them")
set(CPACK_PACKAGE_CONTACT "The gardeners <garden@service.example>")
set(CPACK_PACKAGING_INSTALL_PREFIX /usr)
set(CPACK_STRIP_FILES ON)
set(CPACK_PRE_BUILD_SCRIPTS ${CMAKE_SOURCE_DIR}/cmake/package_folders.cmake)
set(CPACK_DEBIAN_FILE_NAME DEB-DEFAULT)
set(CPACK_DEBIAN_PACKAGE_SECTION games)
# The libraries that the program is linked with, and programs that it only looks for while it runs: certificates of
# web services, the driver of the screen, the browser, and the library that draws the window's frame.
set(CPACK_DEBIAN_PACKAGE_SHLIBDEPS ON)
set(CPACK_DEBIAN_PACKAGE_DEPENDS "ca-certificates, libegl1, libgl1-mesa-dri")
set(CPACK_DEBIAN_PACKAGE_RECOMMENDS "xdg-utils, libdecor-0-plugin-1-cairo")
include(CPack)
