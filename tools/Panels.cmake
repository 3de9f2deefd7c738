# Panel layouts and the theme.
file(GLOB_RECURSE PANELS CONFIGURE_DEPENDS content/panels/*.xml)
add_executable(panelpacker tools/panels/PanelPacker.cpp)
target_link_libraries(panelpacker PRIVATE engine rows)
add_custom_command(OUTPUT ${DATA}/panels.packed DEPENDS ${PANELS} ${TRADITIONAL} ${TRADITIONAL_PHRASES} panelpacker
	VERBATIM COMMENT "Packing the panels"
	COMMAND panelpacker ${CMAKE_SOURCE_DIR}/content ${DATA}
	COMMAND ${CMAKE_COMMAND} -E touch ${DATA}/panels.packed)
add_custom_target(content-panels DEPENDS ${DATA}/panels.packed)
add_dependencies(content content-panels)
