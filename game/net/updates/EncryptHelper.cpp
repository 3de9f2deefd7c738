/*
 * Turns plain names into file names with a key of the build, and passes small JSON records through
 * AES on their way to and from the disk. In both directions, text that the cipher hands back
 * unchanged counts as a failure.
 */
#include "game/net/updates/EncryptHelper.h"

#include "engine/crypto/Ciphers.h"
#include "engine/files/Files.h"
#include "game/app/BuildSettings.h"
#include "game/app/Log.h"
#include "game/save/files/FileEncryption.h"

std::string EncryptHelper::MD5Encrypt(std::string_view pToEncrypt, std::string_view password) {
	return FileEncryption::MD5Encrypt(pToEncrypt, password);
}

std::optional<std::string> EncryptHelper::GetSHA1(const std::string &path) {
	auto bytes = Files::Read(path);
	return bytes ? std::optional(Ciphers::ToHex(Ciphers::Sha1(*bytes))) : std::nullopt;
}

std::string EncryptHelper::RecordName(std::string_view plainName) {
	return ToLower(MD5Encrypt(plainName, BuildSettings::Get("NameKey")));
}

Json EncryptHelper::ReadRecord(const std::string &path) {
	std::string text = Files::Read(path).value_or(""), plain = FileEncryption::AesDecrypt(text), error;
	if (plain == text) return {};
	auto record = Json::Parse(plain, &error);
	if (!record) Log::Error("{0}: {1}", path, error);
	return record.value_or(Json());
}

bool EncryptHelper::WriteRecord(const std::string &path, const Json &record) {
	std::string plain = record.Write(), text = FileEncryption::AesEncrypt(plain);
	// Unchanged text means that nothing was enciphered. It is then not written, so a record never
	// lands on the disk in the clear and the earlier file stays.
	return text != plain && Files::Write(path, text);
}
