/*
 * Reads the store channel from the saved platform code and compares it exactly.
 */
#include "game/host/Stores.h"

#include "game/save/FileSaveData.h"

#include <algorithm>

const std::string &Stores::Name() { return FileSaveData::Me->Platform; }

bool Stores::Is(std::initializer_list<std::string_view> names) { return std::ranges::count(names, Name()); }
