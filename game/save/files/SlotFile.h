#pragma once

#include "game/save/files/FileToken.h"

/// One of the six files in which the present game is saved: what a root writes, between the token of the save and the
/// owner.
struct SlotFile {
	const char *name;                 ///< "HeroFile.txt"
	const char *tokenKey, *ownerKey;  ///< first and last but one in the file; the last is "userID"
	int noUserID, badUserID, foreign; ///< what the player is told of a file without an owner, without a sensible one,
	                                  ///< and of somebody else's; with 0 that is passed over in silence
	const SavedList &members;
	void *root;
	FileToken &token;
	std::string &owner;
	mutable size_t length = 0; ///< of the last text; the next will be much the same

	/// All six, in the order in which they are written and read.
	static const std::vector<SlotFile> &All();

	/// Its place below the save folder: "13/HeroFile.txt".
	std::string In(int folder) const;

	/// The file's text for a folder. A given token becomes the root's; a root without an owner takes the player who is
	/// logged in.
	std::string Text(int folder, const FileToken *save) const;
	/// Fills the root from a folder's file; what is missing leaves it as it is. False when the file belongs to another
	/// player or folder, which the player has been told. Throws a SaveError when it is damaged.
	bool Load(int folder) const;

private:
	enum class Check { Fits, NoUserID, BadUserID, Foreign };
	Check CheckOwner(int folder, const Json &file) const;
	bool TwinAgrees(int folder) const;
};
