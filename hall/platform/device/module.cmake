find_package(JNI REQUIRED COMPONENTS JVM)
target_include_directories(hall.platform.device PRIVATE ${JNI_INCLUDE_DIRS})

# A shared library that is built on this module keeps what its host calls by name.
target_link_options(hall.platform.device INTERFACE
  $<$<STREQUAL:$<TARGET_PROPERTY:TYPE>,SHARED_LIBRARY>:LINKER:-u,GetPackageNameJni>)
