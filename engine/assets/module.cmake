find_package(EXPAT REQUIRED)
target_link_libraries(engine.assets PRIVATE EXPAT::EXPAT)
