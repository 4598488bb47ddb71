# area(NAME [QT] [PCH headers...] [USES libraries...])
#
# Makes the static library NAME from every source of the current folder and below, and the program
# NAME_tests from those in folders called tests/. Sources include each other by their path below src/.
function(area name)
    cmake_parse_arguments(AREA "QT" "" "PCH;USES" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp *.h)
    set(tests ${sources})
    list(FILTER tests INCLUDE REGEX "/tests/")
    list(FILTER sources EXCLUDE REGEX "/(tests|tools|benchmarks)/")

    add_library(${name} STATIC ${sources})
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
    target_link_libraries(${name} PUBLIC ${AREA_USES})
    own_code(${name})
    if(AREA_PCH)
        target_precompile_headers(${name} PRIVATE ${AREA_PCH})
    endif()
    if(AREA_QT)
        set_target_properties(${name} PROPERTIES AUTOMOC ON)
    endif()

    if(tests)
        add_executable(${name}_tests ${tests})
        target_link_libraries(${name}_tests PRIVATE ${name} GTest::gtest GTest::gmock)
        if(NOT AREA_QT)
            target_link_libraries(${name}_tests PRIVATE GTest::gtest_main)
        endif()
        own_code(${name}_tests)
        if(AREA_QT)
            target_link_libraries(${name}_tests PRIVATE qt_test_main)
            set_target_properties(${name}_tests PROPERTIES AUTOMOC ON)
        endif()
        set_target_properties(${name}_tests PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/tests)
    endif()
endfunction()

# program(NAME SOURCES files... [USES libraries...]) makes a command-line tool or a benchmark in build/bin.
function(program name)
    cmake_parse_arguments(PROGRAM "" "" "SOURCES;USES" ${ARGN})
    add_executable(${name} ${PROGRAM_SOURCES})
    target_link_libraries(${name} PRIVATE ${PROGRAM_USES})
    own_code(${name})
endfunction()

# Warnings are errors in our own code.
function(own_code target)
    target_compile_options(${target} PRIVATE -Wall -Wextra -Werror -Wno-missing-field-initializers -Wno-dangling-else)
endfunction()
