#pragma once

#include <string>

/// Makes the pictures that are shared.
class SharingModule {
public:
	/// Where the picture of that name lies once it is made.
	static std::string FileOf(const std::string &name);
	/// Makes it of the background of that name, unless it is there already.
	static void CreateShareImage(const std::string &Platform, const std::string &name);
};
