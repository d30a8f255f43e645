# The Java VM: the one that javac belongs to.
find_program(JAVAC javac REQUIRED)
file(REAL_PATH ${JAVAC} jdk)
cmake_path(GET jdk PARENT_PATH jdk)
cmake_path(GET jdk PARENT_PATH jdk)
set(ENV{JAVA_HOME} ${jdk})
find_package(JNI REQUIRED COMPONENTS JVM)
target_include_directories(host PRIVATE ${JNI_INCLUDE_DIRS})

# A shared library that is built on this module keeps the native methods, though only the Java side calls them.
target_link_options(host INTERFACE
  $<$<STREQUAL:$<TARGET_PROPERTY:TYPE>,SHARED_LIBRARY>:LINKER:-u,SetJavaVM>)

# host.jni.test runs the hall's device services in a real VM. It and the library that it loads are built without the
# sanitizers, from the same sources.
set(java ${dir}/jni/test)
set(classes ${CMAKE_BINARY_DIR}/java)
set(any_folder LC_ALL=C.UTF-8)  # in other locales Java finds no folder with a Chinese name
set(javac ${CMAKE_COMMAND} -E env ${any_folder} ${JAVAC} -encoding UTF-8)
file(GLOB_RECURSE app_classes CONFIGURE_DEPENDS ${java}/app/*.java)
add_custom_command(OUTPUT ${classes}/compiled DEPENDS ${java}/phone/Phone.java ${app_classes}
  COMMAND ${javac} -d ${classes}/phone ${java}/phone/Phone.java
  COMMAND ${javac} -d ${classes}/app ${app_classes}
  COMMAND ${CMAKE_COMMAND} -E touch ${classes}/compiled)

file(GLOB_RECURSE app_sources CONFIGURE_DEPENDS
  ${dir}/*.cpp ${CMAKE_SOURCE_DIR}/clocks/*.cpp ${CMAKE_SOURCE_DIR}/base/*.cpp ${CMAKE_SOURCE_DIR}/hall/log/*.cpp
  ${CMAKE_SOURCE_DIR}/hall/platform/device/*.cpp ${CMAKE_SOURCE_DIR}/hall/platform/adapters/*.cpp)
list(FILTER app_sources EXCLUDE REGEX "_(test|bench|main)\\.cpp$")
add_library(host.jni.app SHARED ${app_sources})
set_target_properties(host.jni.app PROPERTIES CXX_VISIBILITY_PRESET default)
add_executable(host.jni.test ${java}/JavaVM_main.cpp ${classes}/compiled)
target_link_libraries(host.jni.test PRIVATE host.jni.app ${JAVA_JVM_LIBRARY} GTest::gtest_main)
target_compile_definitions(host.jni.test PRIVATE
  PHONE_CLASSES="${classes}/phone" APP_CLASSES="${classes}/app" APP_LIBRARY="$<TARGET_FILE:host.jni.app>"
  PATCHES="${dir}/patch/test/")
foreach(target host.jni.app host.jni.test)
  target_include_directories(${target} PRIVATE ${CMAKE_SOURCE_DIR} ${JNI_INCLUDE_DIRS})
  target_compile_options(${target} PRIVATE -fno-sanitize=all)
  target_link_options(${target} PRIVATE -fno-sanitize=all)
endforeach()
target_link_libraries(host.jni.app PRIVATE BZip2::BZip2)
add_test(NAME host.jni COMMAND host.jni.test)
set_tests_properties(host.jni PROPERTIES TIMEOUT 600 ENVIRONMENT ${any_folder}
  FAIL_REGULAR_EXPRESSION "in native method|JNI local refs")
add_dependencies(tests host.jni.test)
