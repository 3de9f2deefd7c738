/*
 * Notes successful changes below one folder and replays them in memory to show what a power cut
 * may leave. The overrides pass through Do, which holds the lock, can make a call fail, and
 * records what succeeded with paths relative to the root. Rebuild applies the content found by
 * Scan and then the first recorded changes to a tree of Items, which Build writes to another
 * folder.
 */
#include "tests/DiskRecorder.h"

#include "engine/base/Texts.h"
#include "engine/files/Files.h"

#include <cerrno>
#include <filesystem>
#include <map>

/// A file or folder as it is, and as it would be found if nothing unflushed survived.
struct DiskRecorder::Item {
	using Names = std::map<std::string, std::shared_ptr<Item>>;
	bool folder = false;
	// The flushed bytes are always a beginning of the current ones; Half in Build depends on it.
	std::string bytes, flushedBytes;
	// Both maps share their items, so a file whose renaming was not flushed is still found under
	// its old name.
	Names names, flushedNames;

	/// The folder that holds the item of this path.
	Item &Holder(const std::string &path) {
		Item *item = this;
		std::vector<std::string> parts = Split(path, "/");
		// Every folder on the way must already be in the tree, which is why Scan notes a folder
		// before what is in it.
		for (size_t i = 0; i + 1 < parts.size(); i++) item = item->names[parts[i]].get();
		return *item;
	}
	std::shared_ptr<Item> &At(const std::string &path) { return Holder(path).names[Files::NameOf(path)]; }

	void Apply(const Change &change) {
		switch (change.kind) {
		case Change::Write: {
			std::shared_ptr<Item> &file = At(change.path);
			if (!file) file = std::make_shared<Item>();
			size_t at = change.at.value_or(0), end = at + change.bytes.size();
			if (!change.at || file->bytes.size() < end) file->bytes.resize(end);
			file->bytes.replace(at, change.bytes.size(), change.bytes);
			// Whatever lies behind the start of a write no longer counts as flushed: 4 bytes
			// written at 8 into a flushed file of 10 make it 12 long, with 8 flushed.
			file->flushedBytes.resize(std::min(file->flushedBytes.size(), at));
			break;
		}
		case Change::Flush: {
			Item &item = change.path.empty() ? *this : *At(change.path);
			item.flushedBytes = item.bytes;
			// Only the names directly in this folder; the content of its files needs flushes of
			// its own.
			item.flushedNames = item.names;
			break;
		}
		case Change::Rename: {
			std::shared_ptr<Item> item = At(change.path);
			Holder(change.path).names.erase(Files::NameOf(change.path));
			At(change.to) = item;
			break;
		}
		case Change::Remove:
			Holder(change.path).names.erase(Files::NameOf(change.path));
			break;
		case Change::MakeFolder:
			At(change.path) = std::make_shared<Item>();
			At(change.path)->folder = true;
			break;
		}
	}

	void Build(const std::string &path, Unflushed survives) const {
		Disk disk;
		if (!folder) {
			std::string content = survives == Unflushed::All ? bytes : flushedBytes;
			// With 12 bytes of which 8 are flushed, 10 survive.
			if (survives == Unflushed::Half) content = bytes.substr(0, (bytes.size() + flushedBytes.size()) / 2);
			disk.Write(path, content);
			return;
		}
		disk.MakeFolder(path);
		for (auto &[name, item] : survives == Unflushed::Nothing ? flushedNames : names)
			item->Build(path + "/" + name, survives);
	}
};

DiskRecorder::DiskRecorder(std::string folder) : root(std::move(folder)) {
	// Scans before taking over the disk, so the initial content goes into `before` and is not
	// counted as changes.
	Scan("");
	Disk::Use(this);
}

DiskRecorder::~DiskRecorder() { Disk::Use(nullptr); }

size_t DiskRecorder::Count() {
	std::lock_guard lock(mutex);
	return changes.size();
}

std::string DiskRecorder::Describe(size_t index) {
	std::lock_guard lock(mutex);
	const Change &change = changes.at(index);
	switch (change.kind) {
	case Change::Write:
		return Format("write {0} bytes to {1}", uint64_t(change.bytes.size()), change.path);
	case Change::Flush:
		return "flush " + change.path;
	case Change::Rename:
		return Format("rename {0} to {1}", change.path, change.to);
	case Change::Remove:
		return "remove " + change.path;
	case Change::MakeFolder:
		return "make the folder " + change.path;
	}
	return {};
}

void DiskRecorder::Rebuild(size_t count, Unflushed survives, const std::string &folder) {
	Item tree;
	tree.folder = true;
	for (const Change &change : before) tree.Apply(change);
	{
		std::lock_guard lock(mutex);
		for (size_t i = 0; i < count; i++) tree.Apply(changes.at(i));
	}
	// Whatever the target folder held is deleted first.
	std::filesystem::remove_all(folder);
	tree.Build(folder, survives);
}

void DiskRecorder::FailAfter(size_t calls, int error) {
	std::lock_guard lock(mutex);
	callsToFailure = calls;
	failure = error;
}

void DiskRecorder::SetRoom(uint64_t bytes) {
	std::lock_guard lock(mutex);
	room = bytes;
}

/// Takes up what is there before the first change.
void DiskRecorder::Scan(const std::string &folder) {
	std::string inside = folder.empty() ? folder : folder + "/";
	for (const std::string &name : Files::FilesIn(root + "/" + folder)) {
		before.push_back({Change::Write, inside + name, {}, Files::Read(root + "/" + inside + name).value_or("")});
		before.push_back({Change::Flush, inside + name});
	}
	for (const std::string &name : Files::FoldersIn(root + "/" + folder)) {
		before.push_back({Change::MakeFolder, inside + name});
		Scan(inside + name);
	}
	// Comes last, when all names of the folder are known, so they count as flushed.
	before.push_back({Change::Flush, folder});
}

/// The path below the recorded folder; nothing for one outside.
std::optional<std::string> DiskRecorder::Inside(const std::string &path) const {
	if (path == root) return "";
	if (path.starts_with(root + "/")) return path.substr(root.size() + 1);
	return {};
}

int DiskRecorder::Do(Change change, const std::function<int(Change &)> &call) {
	std::lock_guard lock(mutex);
	// With 2, two calls pass and the third fails, once. Calls outside the folder count too.
	if (callsToFailure && (*callsToFailure)-- == 0) {
		callsToFailure.reset();
		return failure;
	}
	// Runs under the lock, so the record has the order of the disk. The call may shorten the
	// change before it is noted.
	int error = call(change);
	auto path = Inside(change.path), to = Inside(change.to);
	if (error == 0 && path && (to || change.kind != Change::Rename)) {
		change.path = *path;
		change.to = to.value_or("");
		changes.push_back(std::move(change));
	}
	return error;
}

int DiskRecorder::Write(const std::string &file, std::string_view bytes, std::optional<uint64_t> at) {
	bool full = false;
	int error = Do({Change::Write, file, {}, std::string(bytes), at}, [&](Change &change) {
		full = room && change.bytes.size() > *room;
		// With room for 10, a write of 16 puts 10 bytes on the disk and into the record, and still
		// returns ENOSPC.
		if (full) change.bytes.resize(*room);
		if (room) *room -= change.bytes.size();
		return Disk::Write(file, change.bytes, at);
	});
	return full ? ENOSPC : error;
}

int DiskRecorder::Flush(const std::string &path) {
	// Nothing to wait for: what the test sees comes from the record.
	return Do({Change::Flush, path}, [&](Change &) { return Files::Exists(path) ? 0 : ENOENT; });
}

int DiskRecorder::Rename(const std::string &from, const std::string &to) {
	return Do({Change::Rename, from, to}, [&](Change &) { return Disk::Rename(from, to); });
}

int DiskRecorder::Remove(const std::string &path) {
	return Do({Change::Remove, path}, [&](Change &) { return Disk::Remove(path); });
}

int DiskRecorder::MakeFolder(const std::string &folder) {
	return Do({Change::MakeFolder, folder}, [&](Change &) { return Disk::MakeFolder(folder); });
}
