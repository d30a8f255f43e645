find_package(JNI REQUIRED COMPONENTS JVM)
target_include_directories(game.bridge PRIVATE ${JNI_INCLUDE_DIRS})
target_include_directories(game.bridge.test PRIVATE ${JNI_INCLUDE_DIRS})

# A shared library that is built on this module keeps what its host calls by name.
foreach(name InitCallBackFunc UpdateFrame UpdateTimer OnZelSDKMessage SetJavaVm
  GetTamboHallInstance ReleaseTamboHall GetTimerManager GetInviteData)
  target_link_options(game.bridge INTERFACE
    $<$<STREQUAL:$<TARGET_PROPERTY:TYPE>,SHARED_LIBRARY>:LINKER:-u,${name}>)
endforeach()
