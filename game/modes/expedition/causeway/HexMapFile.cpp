/*
 * Loads and stores the hand-made content of the hex map as encoded JSON at one fixed path. Reading
 * goes from the file through FileEncryption to three lists, and writing takes the reverse way.
 * Whatever can't be read leaves its list shorter or empty, so callers get a usable map in any
 * case.
 */
#include "game/modes/expedition/causeway/HexMapFile.h"

#include "engine/base/Json.h"
#include "engine/files/Files.h"
#include "game/app/Log.h"
#include "game/save/Saved.h"
#include "game/save/files/FileEncryption.h"
#include "game/save/files/GameFilePath.h"

std::string HexMapFile::Path() { return GameFilePath::GetstreamingAssetsPath() + "/MapData_1"; }

/// Each element by itself, so that a damaged one costs no other.
template<class T> static void ReadList(std::vector<T> &list, const Json &from) {
	for (const Json &element : from.Elements()) {
		try {
			if constexpr (std::is_same_v<T, std::string>) {
				list.push_back(element.AsText());
			} else {
				auto record = std::make_shared<typename T::element_type>();
				// This may throw; the record joins the list only afterwards, so no half-read one
				// gets in.
				ReadSaved(*record, element);
				list.push_back(record);
			}
		} catch (const SaveError &error) {
			Log::Error(std::string("MapData_1: ") + error.what());
		}
	}
}

HexMapFile HexMapFile::Read() {
	HexMapFile map;
	auto content = Files::Read(Path());
	// Content of one byte or less counts as an empty map, without an attempt to decode it.
	if (!content || content->size() <= 1) return map;
	std::string error;
	auto json = FileEncryption::FromFile(*content, &error);
	if (!json || !json->IsObject()) {
		Log::Error("MapData_1: " + error);
		return map;
	}
	ReadList(map.ObstaclesNodeList, (*json)["ObstaclesNodeList"]);
	ReadList(map.SundriesList, (*json)["SundriesList"]);
	ReadList(map.EventList, (*json)["EventList"]);
	return map;
}

bool HexMapFile::Write() const { return Files::Write(Path(), FileEncryption::ToFile(SavedText(*this))); }
