find_program(PYTHON3 python3 REQUIRED)
add_test(NAME hall.protocol.ExamplePackages COMMAND ${PYTHON3} ${dir}/ExamplePackages_test.py)
