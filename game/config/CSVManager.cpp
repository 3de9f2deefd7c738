#include "game/config/CSVManager.h"

#include "engine/base/Report.h"
#include "engine/files/Paths.h"

#include <algorithm>
#include <map>
#include <vector>

namespace {

using CSV::TableRows;

Global<std::string> packagedFolder;
Global<std::string> damagedFile;

/// What a load gave, and the last file that was tried.
struct Loaded {
	const TableRows *rows = nullptr;
	bool whole = false;
	std::string path;
};

/// Rows are kept until the program ends, so that pointers to them stay valid. A file with the same content as an
/// earlier one gives its rows again: starting the game anew in one process takes no more memory.
const TableRows *Keep(std::shared_ptr<const TableRows> rows) {
	static std::map<std::string, std::vector<std::shared_ptr<const TableRows>>> kept;
	if (!rows) return nullptr;
	auto &earlier = kept[rows->Shape().name];
	auto same = std::ranges::find_if(
	    earlier, [&](auto &other) { return other->Size() == rows->Size() && other->File() == rows->File(); });
	return same != earlier.end() ? same->get() : earlier.emplace_back(std::move(rows)).get();
}

Loaded Read(const CSV::CSVTable &table) {
	std::string name = std::string(table.Name()) + ".dat";
	Loaded loaded;
	for (const std::string &folder : {Paths::Data() + "/tab/", Paths::Packaged() + "/" + *packagedFolder + "/"}) {
		bool downloaded = loaded.path.empty();
		loaded.path = folder + name;
		auto [rows, fault] = TableRows::Load(table.Shape(), loaded.path);
		if (downloaded && fault == TableRows::Fault::Missing) continue;
		loaded.rows = Keep(std::move(rows));
		loaded.whole = fault == TableRows::Fault::None;
		if (loaded.whole) break;
		ReportError("load csv dat: " + loaded.path + ", failed.");
		if (fault == TableRows::Fault::WrongCount) ReportError("line number not match.");
	}
	return loaded;
}

} // namespace

bool CSVManager::LoadAll(const std::string &dir) {
	packagedFolder = dir;
	damagedFile = "";
	for (CSV::CSVTable *table : CSV::TablesToLoad()) {
		Loaded loaded = Read(*table);
		table->Set(loaded.rows);
		if (loaded.whole) continue;
		damagedFile = loaded.path;
		return false;
	}
	return true;
}

const std::string &CSVManager::DamagedFile() { return damagedFile; }

bool CSVManager::ReLoad(const std::string &name) {
	CSV::CSVTable *table = CSV::FindTable(name);
	if (!table) {
		ReportError("create方法不存在");
		return false;
	}
	Loaded loaded = Read(*table);
	if (loaded.whole) table->Set(loaded.rows);
	return loaded.whole;
}
