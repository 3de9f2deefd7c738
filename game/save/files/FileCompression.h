#pragma once

#include <string>
#include <string_view>

/// The archive of all the player's files, for support and for moving to another device. Safe from any thread.
class FileCompression {
public:
	/// Packs a folder, or a single file; the archive lies beside it when no place for it is given. Of a folder only the
	/// save files go in, under the names that all platforms know. With a password its files are also turned into their
	/// complement.
	static bool Zip(const std::string &path, std::string archive = {}, std::string_view password = {});
	/// Unpacks into a folder, by default the archive's own. An archive with names that lead out of it is refused.
	static bool UnZip(const std::string &archive, std::string folder = {}, std::string_view password = {});

	/// Moves all that a folder holds into another, over what is there. For "存档", save files, the source may also have
	/// the name that it had on another platform.
	static bool MoveFolder(std::string source, const std::string &target, std::string_view fileType = {});

	/// The folder of the save files in an archive that was unpacked, whichever platform it comes from.
	static std::string UnpackedSaves();
	/// Whether such a folder can take the place of the save files: the device file can be read, and no file has the
	/// name of a folder or the other way round, in which nothing could be saved any more.
	static bool IsUsable(const std::string &folder);
	/// Makes all that was unpacked into a folder survive a power cut.
	static bool FlushAll(const std::string &folder);

	/// The archive in its usual place, without the password that FileSave.txt keeps. A game that is damaged here stays
	/// in it as it was in the last one, for a backup must not lose it too.
	static bool PackSaves();
	/// Puts the save files of the archive in its usual place over those on the device. Damaged ones are refused.
	static bool RestoreSaves();
	/// Removes the archive and what was unpacked.
	static void CleanUp();

	/// The password that is really set on an archive: the MD5 digest with each byte in as few upper-case hex digits as
	/// it needs. Archives written elsewhere open only with exactly this form.
	static std::string encrypt(std::string_view text);
};
