#pragma once

#include "game/config/CSVTable.h"

#include <string>

/// Reads the table files into their tables. A downloaded copy goes before the packaged one; when it fails, the
/// packaged one is read after all.
class CSVManager {
public:
	/// Loads every table of the game from this folder of the packaged data. Stops at the first table that fails:
	/// it keeps the rows before the fault, those after it stay empty, and the result is false.
	static bool LoadAll(const std::string &dir);
	/// The file at which LoadAll stopped; empty when it did not. No save may be entered then, since a game
	/// without its tables would damage it.
	static const std::string &DamagedFile();

	/// Loads one table anew, after its file was downloaded. It keeps its present rows when that fails.
	static bool ReLoad(const std::string &name);
};
