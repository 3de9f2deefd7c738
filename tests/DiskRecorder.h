#pragma once

#include "engine/files/Disk.h"

#include <functional>
#include <memory>
#include <mutex>
#include <vector>

/// For tests of what a power cut does: stands in the place of the disk, keeps a record of every change below one
/// folder, and can afterwards rebuild that folder as it might be found had the power gone after any of them.
/// It can also let a single call fail, or the disk be full.
class DiskRecorder : public Disk {
public:
	/// Is the disk in use from now until it is destroyed. What the folder holds already counts as flushed.
	explicit DiskRecorder(std::string folder);
	~DiskRecorder() override;

	/// How much of what was not flushed survives the power cut.
	enum class Unflushed {
		All,     ///< as if only the program had been killed
		Half,    ///< names are there, of new content the first half
		Names,   ///< names are there, new content is not
		Nothing, ///< neither: renames and removals are undone too
	};
	static constexpr Unflushed EveryCase[] = {Unflushed::All, Unflushed::Half, Unflushed::Names, Unflushed::Nothing};

	/// Changes so far.
	size_t Count();
	/// One of them for a test's message: "rename 0/a.txt.new to 0/a.txt".
	std::string Describe(size_t change);
	/// Makes `folder` anew, with what the recorded one may hold after the first `changes` of them.
	void Rebuild(size_t changes, Unflushed survives, const std::string &folder);

	/// The call after `calls` others from now fails with this errno number, without changing anything.
	void FailAfter(size_t calls, int error);
	/// Has room for so many more bytes: a write that needs more stops midway.
	void SetRoom(uint64_t bytes);

	int Write(const std::string &file, std::string_view bytes, std::optional<uint64_t> at) override;
	int Flush(const std::string &path) override;
	int Rename(const std::string &from, const std::string &to) override;
	int Remove(const std::string &path) override;
	int MakeFolder(const std::string &folder) override;

private:
	struct Item;
	struct Change {
		enum Kind { Write, Flush, Rename, Remove, MakeFolder } kind;
		std::string path, to; ///< in the record: below its folder
		std::string bytes;
		std::optional<uint64_t> at;
	};
	void Scan(const std::string &folder);
	std::optional<std::string> Inside(const std::string &path) const;
	int Do(Change change, const std::function<int(Change &)> &call);

	std::mutex mutex;
	std::string root;
	std::vector<Change> before, changes; ///< `before` makes what the folder held at the start
	std::optional<size_t> callsToFailure;
	int failure = 0;
	std::optional<uint64_t> room;
};
