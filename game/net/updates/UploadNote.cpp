#include "game/net/updates/UploadNote.h"

#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "game/save/files/GameFilePath.h"

#include <algorithm>
#include <mutex>

static constexpr int ZoneAhead = 8 * 3600, LongestTransfer = 600; ///< seconds

static std::mutex notesAccess; ///< a backup is packed beside the game

/// A line for each player who has one: his id and when it was sent, which early versions left out.
static std::string NotesFile() { return GameFilePath::OfThisDevice("upload.txt"); }

/// Those of all other players.
static std::vector<std::string> ReadNotes(const std::string &userID, std::string *own = nullptr) {
	std::vector<std::string> notes = Split(Files::Read(NotesFile()).value_or(""), "\n");
	std::erase_if(notes, [&](const std::string &note) {
		bool isOwn = Split(note, " ").front() == userID;
		if (isOwn && own) *own = note;
		return isOwn || note.empty();
	});
	return notes;
}

bool UploadNote::Write(const std::string &userID, int64_t sent) {
	std::lock_guard lock(notesAccess);
	std::vector<std::string> notes = ReadNotes(userID);
	notes.push_back(userID + " " + AsText(sent));
	return Files::Write(NotesFile(), Join(notes, "\n"));
}

bool UploadNote::IsFor(const std::string &userID, const std::string &newestBackup) {
	std::lock_guard lock(notesAccess);
	std::string note;
	ReadNotes(userID, &note);
	auto sent = ReadInt64(Split(note, " ").back()), made = ReadInt64(newestBackup);
	bool hasTime = note.find(' ') != note.npos && sent && made;
	return !note.empty() && (!hasTime || *made / 1000 + ZoneAhead <= *sent + LongestTransfer);
}

void UploadNote::Clear(const std::string &userID) {
	std::lock_guard lock(notesAccess);
	std::vector<std::string> notes = ReadNotes(userID);
	if (notes.empty())
		Files::Remove(NotesFile());
	else
		Files::Write(NotesFile(), Join(notes, "\n"));
}
