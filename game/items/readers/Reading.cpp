/*
 * Joins rows of the word table into one text and, except in English, turns its blanks into
 * no-break spaces; the line ends between rows stay.
 */
#include "game/items/readers/Reading.h"

#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/save/FileSaveData.h"

std::string Reading::Unbroken(std::string text) {
	constexpr int English = 2; // needs its blanks, or words would be cut
	return FileSaveData::Me->GSystem.language == English ? text : Replace(std::move(text), " ", "\u00A0");
}

std::string Reading::Lines(std::initializer_list<int> ids) {
	std::vector<std::string> lines;
	for (int id : ids) lines.push_back(DescFormat::GetWorldStockDesc(id));
	return Unbroken(Join(lines, "\n"));
}
