#include "service/core/StoreTwin.h"

#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/crypto/Ciphers.h"
#include "engine/files/Files.h"

#include <sqlite3.h>

namespace {

/// The digest of a database that was closed in order. It goes when the next run begins.
std::string SealOf(const std::string &database) { return database + ".seal"; }
std::string TwinOf(const std::string &database) { return database + ".twin"; }
std::string LossOf(const std::string &database) { return database + ".loss"; }

std::string Digest(const std::string &file) { return Ciphers::ToHex(Ciphers::Sha1(Files::Read(file).value_or(""))); }

/// To the database's own eyes, which miss a changed value.
bool IsSound(const std::string &file) {
	if (Files::Read(file).value_or("").empty()) return false;
	sqlite3 *opened = nullptr;
	bool isSound = false;
	auto take = [](void *isSound, int, char **values, char **) {
		*static_cast<bool *>(isSound) = std::string_view(values[0]) == "ok";
		return 0;
	};
	if (sqlite3_open(file.c_str(), &opened) == SQLITE_OK)
		sqlite3_exec(opened, "PRAGMA quick_check(1)", take, &isSound, nullptr);
	sqlite3_close(opened);
	return isSound;
}

/// Whether nothing at all can be read from it. One that is merely locked or out of reach is not meant.
bool IsHopeless(const std::string &file) {
	if (Files::Size(file) == 0) return false; // as good as a new one
	sqlite3 *opened = nullptr;
	sqlite3_open(file.c_str(), &opened);
	int result = sqlite3_exec(opened, "SELECT count(*) FROM sqlite_master", nullptr, nullptr, nullptr);
	sqlite3_close(opened);
	return result == SQLITE_NOTADB || result == SQLITE_CORRUPT;
}

/// Else there would never be a service again. It is kept for a rescue.
void PutAside(const std::string &database) {
	std::string aside;
	for (int number = 1; aside.empty() || Files::Exists(aside); number++)
		aside = Format("{0}.damaged-{1}", database, number);
	for (const char *ending : {"-wal", ""})
		if (Files::Exists(database + ending) && !Files::Rename(database + ending, aside + ending)) return;
	Files::Remove(database + "-shm");
	StoreTwin::NoteLoss(database);
	ReportError("the service begins anew; its damaged data was kept as " + aside);
}

} // namespace

void StoreTwin::StepIn(const std::string &database) {
	std::string seal = Files::Read(SealOf(database)).value_or(""), twin = TwinOf(database);
	// Were it still there after a power cut, the next start would take all that happened since for damage.
	if (!seal.empty() && !(Files::Remove(SealOf(database)) && Files::Flush(Files::FolderOf(database)))) seal.clear();
	// It says nothing of what was done by another game on this folder, which was killed.
	if (Files::Exists(database + "-wal")) seal.clear();
	if (!seal.empty() && Digest(database) == seal) return;
	bool isTwinBetter = !seal.empty() && Digest(twin) == seal;
	if (!isTwinBetter && IsSound(database)) return;
	if (!IsSound(twin)) return IsHopeless(database) ? PutAside(database) : void();
	for (const char *ending : {"-wal", "-shm"}) Files::Remove(database + ending);
	if (!Files::Write(database, Files::Read(twin).value_or(""))) return;
	ReportError("the service's data was taken from its twin");
	if (!isTwinBetter) NoteLoss(database);
}

void StoreTwin::NoteLoss(const std::string &database) { Files::Write(LossOf(database), ""); }

bool StoreTwin::TakeLoss(const std::string &database) {
	return Files::Exists(LossOf(database)) && Files::Remove(LossOf(database));
}

void StoreTwin::Renew(const std::string &database) {
	auto bytes = Files::Read(database);
	std::string twin = TwinOf(database), arriving = twin + ".new"; // an older one is better than half of one
	if (bytes && Files::WriteUnflushed(arriving, *bytes) && Files::RenameUnflushed(arriving, twin))
		Files::WriteUnflushed(SealOf(database), Ciphers::ToHex(Ciphers::Sha1(*bytes)));
	else
		Files::Remove(arriving);
}
