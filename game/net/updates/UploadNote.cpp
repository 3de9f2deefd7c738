/*
 * Keeps a small text file with one line for each backup sent, and compares the backup that the
 * service describes with the lines of that player. Write adds a line, IsFor searches them and
 * Clear drops those of one player. All three hold the same lock while they read and rewrite the
 * file, so no line is lost between threads.
 */
#include "game/net/updates/UploadNote.h"

#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "game/save/TimeSystem.h"
#include "game/save/files/GameFilePath.h"

#include <algorithm>
#include <cstdlib>
#include <mutex>
#include <optional>

static constexpr int LongestTransfer = 600; ///< seconds

static std::mutex notesAccess; ///< a backup is packed beside the game

/// A line for each backup: its player's id, when it was sent and its digest. Early versions left these out.
static std::string NotesFile() { return GameFilePath::OfThisDevice("upload.txt"); }

// The caller must hold notesAccess, which cannot be locked twice by one thread. Empty lines are
// dropped, so each note has at least the player's id.
static std::vector<std::string> ReadNotes() {
	std::vector<std::string> notes = Split(Files::Read(NotesFile()).value_or(""), "\n");
	std::erase(notes, "");
	return notes;
}

static bool IsOf(const std::string &note, const std::string &userID) { return Split(note, " ").front() == userID; }

bool UploadNote::Write(const std::string &userID, int64_t sent, const std::string &digest) {
	std::lock_guard lock(notesAccess);
	std::vector<std::string> notes = ReadNotes();
	notes.push_back(Format("{0} {1} {2}", userID, sent, digest));
	return Files::Write(NotesFile(), Join(notes, "\n"));
}

bool UploadNote::IsFor(const std::string &userID, const Json &backup) {
	std::lock_guard lock(notesAccess);
	auto made = ReadInt64(backup["lastRecTime"].AsText());
	std::string digest = backup["recordDigest"].AsText();
	return std::ranges::any_of(ReadNotes(), [&](const std::string &note) {
		auto parts = Split(note, " ");
		if (parts[0] != userID) return false;
		// Where both sides have a digest, it decides alone; the time counts only when one is
		// missing.
		if (parts.size() > 2 && !digest.empty()) return parts[2] == digest;
		auto sent = parts.size() > 1 ? ReadInt64(parts[1]) : std::nullopt;
		// A time missing on either side counts as a match. Otherwise, with ZoneAhead at 28800,
		// 1700000000000 ms become 1700028800 s: a note of 1700028500 is 300 s away and matches,
		// one of 1700028100 is 700 s away and does not.
		return !sent || !made || std::abs(*made / 1000 + TimeSystem::ZoneAhead - *sent) <= LongestTransfer;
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
