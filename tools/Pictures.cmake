# Pictures and fonts. One process makes all pictures that have changed.
pkg_check_modules(PICTURES REQUIRED IMPORTED_TARGET librsvg-2.0 libpng liblz4 pugixml)
add_executable(picturepacker tools/PicturePacker.cpp engine/draw/PackedPicture.cpp engine/draw/Bitmap.cpp
	engine/draw/IsSolid.cpp engine/draw/LargePages.cpp)
target_link_libraries(picturepacker PRIVATE PkgConfig::PICTURES Threads::Threads)
# Without sanitizers in every build: they slow drawing down, and complain of what the font library keeps.
target_compile_options(picturepacker PRIVATE -O2 -fno-sanitize=all)
target_link_options(picturepacker PRIVATE -fno-sanitize=all)

set(from ${CMAKE_SOURCE_DIR}/content/pictures)
set(to ${DATA}/pictures)
file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${from}/*.svg ${from}/*.png ${from}/*.frame ${from}/*.txt)
# Written anew only when a picture has come or gone, which the times of the others don't tell.
set(names ${CMAKE_BINARY_DIR}/pictures.txt)
file(CONFIGURE OUTPUT ${names} CONTENT "${sources}" @ONLY)
add_custom_command(OUTPUT ${to}/index COMMAND picturepacker ${from} ${to} DEPENDS ${sources} ${names} picturepacker
	VERBATIM COMMENT "Pictures")

# The packages' fonts, under the names that the game asks for.
set(fonts ${DATA}/fonts)
set(chinese /usr/share/fonts/truetype/wqy/wqy-microhei.ttc)
set(emoji /usr/share/fonts/truetype/noto/NotoColorEmoji.ttf)
file(MAKE_DIRECTORY ${fonts})
add_custom_command(OUTPUT ${fonts}/fzcy.ttc ${fonts}/msyh.ttc ${fonts}/emoji.ttf
	COMMAND cp ${chinese} ${fonts}/fzcy.ttc COMMAND cp ${chinese} ${fonts}/msyh.ttc COMMAND cp ${emoji} ${fonts}/emoji.ttf
	DEPENDS ${chinese} ${emoji} VERBATIM COMMENT "Fonts")

add_custom_target(pictures DEPENDS ${to}/index ${fonts}/fzcy.ttc)
add_dependencies(content pictures)
