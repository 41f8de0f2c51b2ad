# What every file of ours is compiled with.
add_library(compiler_settings INTERFACE)
target_include_directories(compiler_settings INTERFACE ${PROJECT_SOURCE_DIR}/source)
target_compile_options(compiler_settings INTERFACE
    -Wall -Wextra -Wpedantic -Werror
    -Wno-missing-field-initializers  # designated initialisers leave the rest at its default
    -Wno-restrict -Wno-stringop-overflow  # false alarms of GCC 12 in std::string
    -ffp-contract=off)               # two players' devices must compute the same ball

target_compile_definitions(compiler_settings INTERFACE GLM_FORCE_LEFT_HANDED)

find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CCACHE})
endif()

find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()
