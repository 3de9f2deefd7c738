#pragma once

#include "engine/base/Json.h"

#include <optional>
#include <string>
#include <string_view>

/// Digests of files, and the small enciphered records that lie beside the saves under names that tell nothing.
class EncryptHelper {
public:
	/// DES whatever its name says, with a password of 8 characters. Empty when it fails.
	static std::string MD5Encrypt(std::string_view pToEncrypt, std::string_view password);

	/// In lower-case hex; nothing for a file that cannot be read.
	static std::optional<std::string> GetSHA1(const std::string &path);

	static std::string RecordName(std::string_view plainName);
	/// Null for one that is missing, damaged or not enciphered.
	static Json ReadRecord(const std::string &path);
	static bool WriteRecord(const std::string &path, const Json &record);
};
