set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/bin)

if(NOT CMAKE_BUILD_TYPE)
    set(CMAKE_BUILD_TYPE Optimized)
endif()
# Optimized, with line numbers for stack traces and nothing more to write and to link.
set(CMAKE_CXX_FLAGS_OPTIMIZED "-O2 -g1")
set(CMAKE_C_FLAGS_OPTIMIZED "-O2 -g1")

# Results must be the same to the last bit on every machine.
add_compile_options(-ffp-contract=off)

if(SANITIZE)
    add_compile_options(-fsanitize=${SANITIZE} -fno-omit-frame-pointer -fno-sanitize-recover=all -O1)
    add_link_options(-fsanitize=${SANITIZE})
    if(CMAKE_CXX_COMPILER_ID MATCHES Clang)
        # It takes constant tables for smaller than they are once they have been optimized.
        add_compile_options(-fno-sanitize=object-size)
    endif()
endif()

find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1
        CCACHE_PCH_EXTSUM=1 CCACHE_SLOPPINESS=pch_defines,time_macros
        bash ${CMAKE_SOURCE_DIR}/cmake/cached)
endif()
if(CMAKE_CROSSCOMPILING)
    return() # those tools have their own linker
endif()
# A program loads the libraries that it uses, not all that its areas might.
add_link_options(-Wl,--as-needed)
find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()
