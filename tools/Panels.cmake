# Panel layouts and the theme.
file(GLOB_RECURSE panels CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/content/panels content/panels/*.xml)
set(packed)
foreach(panel ${panels})
	add_custom_command(OUTPUT ${DATA}/panels/${panel} DEPENDS ${CMAKE_SOURCE_DIR}/content/panels/${panel} VERBATIM
		COMMAND ${CMAKE_COMMAND} -E copy ${CMAKE_SOURCE_DIR}/content/panels/${panel} ${DATA}/panels/${panel}
		COMMENT "Panel ${panel}")
	list(APPEND packed ${DATA}/panels/${panel})
endforeach()
add_custom_target(panels DEPENDS ${packed})
add_dependencies(content panels)
