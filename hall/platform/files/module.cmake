# A shared library that is built on this module keeps what its host calls by name.
target_link_options(hall.platform.files INTERFACE
  $<$<STREQUAL:$<TARGET_PROPERTY:TYPE>,SHARED_LIBRARY>:LINKER:-u,CreateXMLParser>)
