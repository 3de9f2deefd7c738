# Pictures and fonts. SVG files are drawn by rsvg-convert, PNG files taken as they are: a PNG wins over an SVG of
# the same name. Text files describe pictures made of other pictures and are only copied.
set(from ${CMAKE_SOURCE_DIR}/content/pictures)
set(to ${DATA}/pictures)
set(packer ${CMAKE_SOURCE_DIR}/tools/pictures.sh)
add_executable(picturepacker tools/PicturePacker.cpp)
target_link_libraries(picturepacker PRIVATE PkgConfig::LIBRARIES)
file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${from} ${from}/*.svg ${from}/*.png ${from}/*.frame)

set(packed)
foreach(source ${sources})
	string(REGEX REPLACE "\\.[a-z]+$" "" name ${source})
	get_filename_component(folder ${to}/${name} DIRECTORY)
	file(MAKE_DIRECTORY ${folder})
	if(source MATCHES "\\.png$")
		set(command cp ${from}/${source} ${to}/${name}.png)
	elseif(source MATCHES "\\.svg$" AND NOT EXISTS ${from}/${name}.png)
		set(command ${packer} draw ${from}/${source} ${to}/${name}.png)
	else()
		continue()
	endif()
	add_custom_command(OUTPUT ${to}/${name}.png COMMAND ${command} DEPENDS ${from}/${source} VERBATIM
		COMMENT "Picture ${name}")
	list(APPEND packed ${to}/${name}.png)
endforeach()
file(GLOB lists CONFIGURE_DEPENDS RELATIVE ${from} ${from}/*.txt)
foreach(list ${lists})
	add_custom_command(OUTPUT ${to}/${list} COMMAND cp ${from}/${list} ${to}/${list} DEPENDS ${from}/${list} VERBATIM)
	list(APPEND packed ${to}/${list})
endforeach()
list(TRANSFORM sources PREPEND ${from}/)
add_custom_command(OUTPUT ${to}/index COMMAND ${packer} index ${from} ${to}/index
	DEPENDS ${sources} ${packer} VERBATIM COMMENT "Picture list")

# The packages' fonts, under the names that the game asks for.
set(fonts ${DATA}/fonts)
set(chinese /usr/share/fonts/truetype/wqy/wqy-microhei.ttc)
set(emoji /usr/share/fonts/truetype/noto/NotoColorEmoji.ttf)
file(MAKE_DIRECTORY ${fonts})
add_custom_command(OUTPUT ${fonts}/fzcy.ttc ${fonts}/msyh.ttc ${fonts}/emoji.ttf
	COMMAND cp ${chinese} ${fonts}/fzcy.ttc COMMAND cp ${chinese} ${fonts}/msyh.ttc COMMAND cp ${emoji} ${fonts}/emoji.ttf
	DEPENDS ${chinese} ${emoji} VERBATIM COMMENT "Fonts")

add_custom_target(pictures DEPENDS ${packed} ${to}/index ${fonts}/fzcy.ttc)
add_dependencies(pictures picturepacker)
add_dependencies(content pictures)
