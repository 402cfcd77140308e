# The source folders as object libraries, in layers.
#
# Includes name the folder first ("engine/scene/Dispatcher.h"). Each layer offers its folders through a folder
# of links of its own, so a file can include only what its module links to: an include that the design
# doesn't allow fails to compile.
#
# Object libraries, not archives: classes register themselves by static objects, which the linker would
# drop from an archive.

function(marchland_layer layer)
  set(folder ${CMAKE_BINARY_DIR}/include/${layer})
  file(MAKE_DIRECTORY ${folder})
  foreach(name ${ARGN})
    file(CREATE_LINK ${PROJECT_SOURCE_DIR}/src/${name} ${folder}/${name} SYMBOLIC)
  endforeach()
  add_library(${layer}_headers INTERFACE)
  target_include_directories(${layer}_headers INTERFACE ${folder})
endfunction()

# marchland_module(NAME FOLDER LINK targets...)
function(marchland_module name folder)
  cmake_parse_arguments(arg "" "" "LINK" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp ${folder}/*.h)
  if(NOT "${sources}" MATCHES "\\.cpp")
    file(WRITE ${CMAKE_CURRENT_BINARY_DIR}/${name}_empty.cpp "")
    list(APPEND sources ${CMAKE_CURRENT_BINARY_DIR}/${name}_empty.cpp)
  endif()
  add_library(${name} OBJECT ${sources})
  target_link_libraries(${name} PUBLIC ${arg_LINK})
  target_precompile_headers(${name} PRIVATE <Precompiled.h>)
  set_property(GLOBAL APPEND PROPERTY MARCHLAND_MODULES ${name})
endfunction()
