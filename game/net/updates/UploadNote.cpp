#include "game/net/updates/UploadNote.h"

#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "game/save/files/GameFilePath.h"

#include <algorithm>
#include <cstdlib>
#include <mutex>
#include <optional>

static constexpr int ZoneAhead = 8 * 3600, LongestTransfer = 600; ///< seconds

static std::mutex notesAccess; ///< a backup is packed beside the game

/// A line for each backup: its player's id and when it was sent, which early versions left out.
static std::string NotesFile() { return GameFilePath::OfThisDevice("upload.txt"); }

static std::vector<std::string> ReadNotes() {
	std::vector<std::string> notes = Split(Files::Read(NotesFile()).value_or(""), "\n");
	std::erase(notes, "");
	return notes;
}

static bool IsOf(const std::string &note, const std::string &userID) { return Split(note, " ").front() == userID; }

bool UploadNote::Write(const std::string &userID, int64_t sent) {
	std::lock_guard lock(notesAccess);
	std::vector<std::string> notes = ReadNotes();
	notes.push_back(userID + " " + AsText(sent));
	return Files::Write(NotesFile(), Join(notes, "\n"));
}

bool UploadNote::IsFor(const std::string &userID, const std::string &newestBackup) {
	std::lock_guard lock(notesAccess);
	auto made = ReadInt64(newestBackup);
	return std::ranges::any_of(ReadNotes(), [&](const std::string &note) {
		if (!IsOf(note, userID)) return false;
		auto sent = note.find(' ') != note.npos ? ReadInt64(Split(note, " ").back()) : std::nullopt;
		return !sent || !made || std::abs(*made / 1000 + ZoneAhead - *sent) <= LongestTransfer;
	});
}

void UploadNote::Clear(const std::string &userID) {
	std::lock_guard lock(notesAccess);
	std::vector<std::string> notes = ReadNotes();
	std::erase_if(notes, [&](const std::string &note) { return IsOf(note, userID); });
	if (notes.empty())
		Files::Remove(NotesFile());
	else
		Files::Write(NotesFile(), Join(notes, "\n"));
}
