# Turns content/ into the files the game loads, in the folder "data" beside the program.
add_library(tables INTERFACE)
add_custom_target(content)
