# The client alone, as phones take it. It belongs to the main folder: Qt packs what the views below that one import.
set(CONFIG "" CACHE PATH "The folder with the client's config.json, which it takes along")
qt_add_executable(client src/main.cpp)
target_link_libraries(client PRIVATE app client_views)
own_code(client)
qt_add_resources(client config PREFIX / BASE ${CONFIG} FILES ${CONFIG}/config.json)

if(ANDROID)
    math(EXPR VERSION_CODE # grows with the version
        "(${PROJECT_VERSION_MAJOR} * 100 + ${PROJECT_VERSION_MINOR}) * 100 + ${PROJECT_VERSION_PATCH}")
    set(package ${CMAKE_BINARY_DIR}/package)
    configure_file(phone/AndroidManifest.xml ${package}/AndroidManifest.xml @ONLY)
    configure_file(phone/GameActivity.java ${package}/src/GameActivity.java COPYONLY)
    configure_file(content/sprites/building/CenterTower/5.png ${package}/res/drawable/icon.png COPYONLY)
    set_target_properties(client PROPERTIES QT_ANDROID_PACKAGE_SOURCE_DIR ${package})
elseif(IOS)
    set_target_properties(client PROPERTIES MACOSX_BUNDLE_INFO_PLIST ${CMAKE_SOURCE_DIR}/phone/Info.plist
        MACOSX_BUNDLE_GUI_IDENTIFIER ${APPLICATION_ID})
endif()
