# Turns content/ into the files the game loads, in the folder "data" beside the program, and the schema of the
# tables into C++.
set(DATA ${CMAKE_BINARY_DIR}/data)
add_custom_target(content)

# Tables: tools/tables reads content/schema and content/tables.
file(GLOB SCHEMA CONFIGURE_DEPENDS content/schema/*.txt)
file(GLOB_RECURSE ROWS CONFIGURE_DEPENDS content/tables/*.json content/maps/*.txt)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${SCHEMA})
set(CLASSES ${CMAKE_BINARY_DIR}/generated/tables)
set(HEADERS)
foreach(file ${SCHEMA})
	file(STRINGS ${file} names REGEX "^table ")
	list(TRANSFORM names REPLACE "^table " "")
	list(TRANSFORM names PREPEND ${CLASSES}/ OUTPUT_VARIABLE headers)
	list(TRANSFORM headers APPEND .h)
	list(APPEND HEADERS ${headers})
endforeach()
file(STRINGS content/schema/load-order.txt PACKED)
list(TRANSFORM PACKED REPLACE "(.+)" "${DATA}/tab/\\1.dat")

add_executable(rowclasses tools/tables/RowClasses.cpp tools/tables/Schema.cpp)
add_custom_command(OUTPUT ${CLASSES}/Tables.cpp ${HEADERS} COMMENT "Writing the classes of the table rows"
	COMMAND rowclasses ${CMAKE_SOURCE_DIR}/content/schema ${CLASSES} DEPENDS ${SCHEMA} rowclasses)
add_library(tables STATIC ${CLASSES}/Tables.cpp ${HEADERS})
target_include_directories(tables PUBLIC ${CMAKE_BINARY_DIR}/generated)
target_link_libraries(tables PUBLIC base)

pkg_check_modules(OPENCC REQUIRED IMPORTED_TARGET opencc)
add_library(rows STATIC tools/tables/Packing.cpp tools/tables/RowJson.cpp tools/tables/Schema.cpp
	tools/tables/FightChecks.cpp tools/tables/MapDrawing.cpp game/config/BinaryStream.cpp game/fight/engine/RowChecks.cpp)
target_link_libraries(rows PUBLIC base PkgConfig::OPENCC)
# How simplified Chinese becomes traditional: as everywhere, but for the phrases in the text file beside it.
set(TRADITIONAL ${CMAKE_SOURCE_DIR}/content/traditional/opencc.json)
set(TRADITIONAL_PHRASES ${CMAKE_SOURCE_DIR}/content/traditional/phrases.txt)
target_compile_definitions(rows PRIVATE TRADITIONAL="${TRADITIONAL}")
add_executable(packer tools/tables/Packer.cpp)
target_link_libraries(packer PRIVATE engine rows)
target_compile_definitions(packer PRIVATE SCHEMA_FOLDER="${CMAKE_SOURCE_DIR}/content/schema")
add_custom_command(OUTPUT ${PACKED} COMMENT "Packing the tables"
	COMMAND packer ${CMAKE_SOURCE_DIR}/content ${DATA}/tab DEPENDS ${SCHEMA} ${ROWS} ${TRADITIONAL} ${TRADITIONAL_PHRASES} packer)
add_custom_target(content-tables DEPENDS ${PACKED})
add_dependencies(content content-tables)

include(tools/Pictures.cmake)
include(tools/Texts.cmake)
include(tools/Panels.cmake)
include(tools/Sounds.cmake)


# The keys, addresses and licence values of this build.
add_custom_command(OUTPUT ${DATA}/settings.json COMMAND cp ${CMAKE_SOURCE_DIR}/content/settings.json ${DATA}/settings.json
	DEPENDS ${CMAKE_SOURCE_DIR}/content/settings.json VERBATIM COMMENT "Settings of the build")
add_custom_target(settings DEPENDS ${DATA}/settings.json)
add_dependencies(content settings)

# What the game's own service comes with.
file(GLOB SERVICE_CONTENT CONFIGURE_DEPENDS content/service/*.json)
add_custom_command(OUTPUT ${DATA}/service.stamp COMMAND mkdir -p ${DATA}/service COMMAND cp ${SERVICE_CONTENT} ${DATA}/service
	COMMAND touch ${DATA}/service.stamp DEPENDS ${SERVICE_CONTENT} VERBATIM COMMENT "Content of the service")
add_custom_target(content-service DEPENDS ${DATA}/service.stamp)
add_dependencies(content content-service)
