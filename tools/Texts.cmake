# Long texts: content/texts/NAME_0.txt in simplified Chinese and NAME_2.txt in English. The traditional one, NAME_1.txt,
# is made here. keywords.txt lists the words that are masked in names.
file(GLOB TEXTS CONFIGURE_DEPENDS content/texts/*_*.txt)
add_custom_command(OUTPUT ${DATA}/keywords DEPENDS content/texts/keywords.txt
	COMMAND ${CMAKE_COMMAND} -E copy ${CMAKE_SOURCE_DIR}/content/texts/keywords.txt ${DATA}/keywords)
set(PACKED_TEXTS ${DATA}/keywords)
foreach(text ${TEXTS})
	get_filename_component(name ${text} NAME)
	add_custom_command(OUTPUT ${DATA}/texts/${name} DEPENDS ${text}
		COMMAND ${CMAKE_COMMAND} -E copy ${text} ${DATA}/texts/${name})
	list(APPEND PACKED_TEXTS ${DATA}/texts/${name})
	if(name MATCHES "_0.txt$")
		string(REPLACE "_0.txt" "_1.txt" traditional ${name})
		add_custom_command(OUTPUT ${DATA}/texts/${traditional} DEPENDS ${text} ${TRADITIONAL} ${TRADITIONAL_PHRASES}
			COMMAND ${CMAKE_COMMAND} -E make_directory ${DATA}/texts
			COMMAND opencc -c ${TRADITIONAL} -i ${text} -o ${DATA}/texts/${traditional})
		list(APPEND PACKED_TEXTS ${DATA}/texts/${traditional})
	endif()
endforeach()
add_custom_target(content-texts DEPENDS ${PACKED_TEXTS})
add_dependencies(content content-texts)

# The hex map, as plain JSON: its first line is empty, which tells the game so.
add_custom_command(OUTPUT ${DATA}/MapData_1 DEPENDS content/maps/MapData_1.json VERBATIM
	COMMAND sh -c "{ echo; cat '${CMAKE_SOURCE_DIR}/content/maps/MapData_1.json'; } >'${DATA}/MapData_1'")
add_custom_target(content-maps DEPENDS ${DATA}/MapData_1)
add_dependencies(content content-maps)
