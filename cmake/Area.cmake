# area(NAME [QT] [USES libraries...] [TESTED_WITH libraries...])
#
# Makes the static library NAME from every source of the current folder and below but main.cpp, and the program
# NAME_tests from those in folders called tests/. Sources include each other by their path below src/. A folder
# with a CMakeLists.txt of its own is an area by itself. Sources called ...Fixture.cpp and ...Fakes.cpp in tests/ form the
# library NAME_testing, which the tests of higher areas use as well. Phones get no tests.
function(area name)
    cmake_parse_arguments(AREA "QT" "" "USES;TESTED_WITH" ${ARGN})
    set(headers common_headers)
    if(AREA_QT)
        set(headers qt_headers)
    endif()
    # By their paths from here: the ones above may have any name, such as tools/ or C++.
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} *.cpp *.h)
    file(GLOB_RECURSE inner_areas CONFIGURE_DEPENDS RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} CMakeLists.txt)
    list(REMOVE_ITEM inner_areas CMakeLists.txt)
    foreach(inner ${inner_areas})
        get_filename_component(folder ${inner} DIRECTORY)
        list(FILTER sources EXCLUDE REGEX "^${folder}/")
    endforeach()
    set(tests ${sources})
    list(FILTER tests INCLUDE REGEX "(^|/)tests/")
    list(FILTER sources EXCLUDE REGEX "(^|/)((tests|tools|benchmarks)/|main.cpp$)")

    add_library(${name} STATIC ${sources})
    if(CMAKE_CURRENT_SOURCE_DIR MATCHES "/src/modules/[^/]+$")
        set_property(GLOBAL APPEND PROPERTY modules ${name}) # the client has them all
    endif()
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
    target_link_libraries(${name} PUBLIC ${AREA_USES})
    own_code(${name})
    target_precompile_headers(${name} REUSE_FROM ${headers})
    if(AREA_QT)
        moc(${name} "${sources}")
        views(${name} EXCLUDE)
    endif()
    if(PHONE)
        return()
    endif()

    set(shared ${tests})
    list(FILTER shared INCLUDE REGEX "(Fixture|Fakes?)\\.cpp$")
    if(shared)
        list(REMOVE_ITEM tests ${shared})
        add_library(${name}_testing STATIC ${shared})
        test_code(${name}_testing ${headers})
        target_link_libraries(${name}_testing PUBLIC ${name} GTest::gtest GTest::gmock)
        foreach(used ${AREA_USES})
            if(TARGET ${used}_testing)
                target_link_libraries(${name}_testing PUBLIC ${used}_testing)
            endif()
        endforeach()
    endif()
    if("${tests}" MATCHES "\\.cpp")
        add_executable(${name}_tests ${tests})
        target_link_libraries(${name}_tests PRIVATE ${name} ${AREA_TESTED_WITH} GTest::gtest GTest::gmock)
        if(shared)
            target_link_libraries(${name}_tests PRIVATE ${name}_testing)
        endif()
        if(NOT AREA_QT)
            target_link_libraries(${name}_tests PRIVATE GTest::gtest_main)
        endif()
        test_code(${name}_tests ${headers})
        if(AREA_QT)
            target_link_libraries(${name}_tests PRIVATE qt_testing)
            moc(${name}_tests "${tests}")
            views(${name}_tests INCLUDE)
        endif()
        tests_of(${name})
    endif()
endfunction()

# Tells CTest of each test of the program NAME_tests.
function(tests_of name)
    set_target_properties(${name}_tests PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/tests)
    gtest_discover_tests(${name}_tests TEST_PREFIX ${name}. DISCOVERY_MODE PRE_TEST
        PROPERTIES LABELS ${name} PROCESSORS 3 TIMEOUT 300) # a play is 1: see `run` in ./test
endfunction()

# Compiles headers once for all targets that reuse them from NAME.
function(precompiled name)
    cmake_parse_arguments(PRECOMPILED "" "" "HEADERS;USES;OPTIONS" ${ARGN})
    file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/${name}.cpp CONTENT "")
    add_library(${name} OBJECT ${CMAKE_BINARY_DIR}/${name}.cpp)
    target_link_libraries(${name} PRIVATE ${PRECOMPILED_USES})
    target_compile_options(${name} PRIVATE ${PRECOMPILED_OPTIONS})
    target_precompile_headers(${name} PRIVATE ${PRECOMPILED_HEADERS})
    # What ccache knows it by.
    file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/CMakeFiles/${name}.dir/cmake_pch.hxx.pch.sum
        CONTENT "${PRECOMPILED_HEADERS} ${PRECOMPILED_OPTIONS} ${CMAKE_CXX_COMPILER_VERSION} ${Qt6_VERSION}")
endfunction()

# Compiles tests with a quarter less to wait for than what they test.
function(test_code target headers)
    own_code(${target})
    target_compile_options(${target} PRIVATE -O1)
    target_precompile_headers(${target} REUSE_FROM ${headers}_for_tests)
endfunction()

# program(NAME SOURCES files... [USES libraries...]) makes a command-line tool or a benchmark in build/bin.
function(program name)
    cmake_parse_arguments(PROGRAM "" "" "SOURCES;USES" ${ARGN})
    add_executable(${name} ${PROGRAM_SOURCES})
    target_link_libraries(${name} PRIVATE ${PROGRAM_USES})
    own_code(${name})
endfunction()

# Packs the views of an area, or those of its tests, as parts of the one module that all views form. Shaders
# stand beside the views that use them.
function(views target tests)
    file(GLOB_RECURSE views CONFIGURE_DEPENDS RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} *.qml *.frag *.vert)
    list(FILTER views ${tests} REGEX "(^|/)tests/")
    foreach(view ${views})
        get_filename_component(name ${view} NAME)
        set_source_files_properties(${view} PROPERTIES QT_RESOURCE_ALIAS ${name})
    endforeach()
    if(views)
        qt_add_resources(${target} ${target}_views PREFIX /Game FILES ${views})
    endif()
endfunction()

# Lists the views of all areas in VARIABLE.
function(all_views variable)
    file(GLOB_RECURSE views CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/src/*.qml)
    list(FILTER views EXCLUDE REGEX "/tests/")
    list(TRANSFORM views PREPEND ${CMAKE_SOURCE_DIR}/)
    set(${variable} ${views} PARENT_SCOPE)
endfunction()

# Compiles all views, as a library for the client. So it needs no cache of them, which is slow at the first start and
# which a full disk damages.
function(compiled_views name)
    set(folder ${CMAKE_CURRENT_BINARY_DIR}/${name})
    all_views(views)
    foreach(view ${views})
        get_filename_component(file ${view} NAME)
        add_custom_command(OUTPUT ${folder}/${file}.cpp DEPENDS ${view}
            COMMAND Qt6::qmlcachegen --only-bytecode --resource-path /Game/${file} -o ${folder}/${file}.cpp ${view}
            VERBATIM)
        list(APPEND sources ${folder}/${file}.cpp)
        string(APPEND paths "/Game/${file}\n")
    endforeach()
    file(CONFIGURE OUTPUT ${folder}/paths.txt CONTENT "${paths}")
    set(loader ${folder}/${name}_qmlcache_loader.cpp)
    add_custom_command(OUTPUT ${loader} DEPENDS ${folder}/paths.txt
        COMMAND Qt6::qmlcachegen --resource-name ${name} -o ${loader} @${folder}/paths.txt VERBATIM)
    add_library(${name} OBJECT ${sources} ${loader})
    target_link_libraries(${name} PRIVATE Qt6::Qml)
    set_target_properties(${name} PROPERTIES UNITY_BUILD ON UNITY_BUILD_BATCH_SIZE 25)
endfunction()

# Generates what Q_OBJECT needs. CMake alone overlooks a new source until another one changes.
function(moc target sources)
    set_target_properties(${target} PROPERTIES AUTOMOC ON)
    set(list ${CMAKE_CURRENT_BINARY_DIR}/${target}_sources.txt)
    if(EXISTS ${list})
        file(READ ${list} known)
    endif()
    if(NOT "${known}" STREQUAL "${sources}")
        file(REMOVE ${CMAKE_CURRENT_BINARY_DIR}/${target}_autogen/timestamp)
        file(WRITE ${list} "${sources}")
    endif()
endfunction()

# Warnings are errors in our own code, but not those of GCC: it also warns where nothing is wrong.
function(own_code target)
    target_compile_options(${target} PRIVATE -Wall -Wextra -Wno-missing-field-initializers -Wno-dangling-else)
    if(CMAKE_CXX_COMPILER_ID STREQUAL Clang)
        # Captures that only one branch of a template needs, variables that only types are asked of, and what the
        # standard library itself still uses.
        target_compile_options(${target} PRIVATE -Werror -Wno-unused-lambda-capture -Wno-undefined-internal
            -Wno-deprecated-declarations)
    endif()
endfunction()
