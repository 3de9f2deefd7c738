#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

class Json;

/// Every cipher, signature and text form that the game's files and requests use, with the keys of the build's
/// settings. Where nothing can be given the result is empty. Safe from any thread.
class FileEncryption {
public:
	/// The cipher of the save files, as Base64 text. A text that cannot be enciphered comes back as it is: better an
	/// open save than none.
	static std::string AesEncrypt(const std::string &text);
	static std::string AesEncrypt(std::string_view text, std::string_view key, bool &success);
	/// Tries the present key, then that of earlier builds. A text that neither opens comes back as it is.
	static std::string AesDecrypt(const std::string &text);
	static std::string AesDecrypt(std::string_view text, std::string_view key, bool &success);

	/// The content of a save file for this JSON text.
	static std::string ToFile(const std::string &json);
	/// The document in a save file: enciphered, or plain JSON. Null for an empty file; nothing for a damaged one, and
	/// `error` then says what is wrong.
	static std::optional<Json> FromFile(std::string_view content, std::string *error = nullptr);
	/// The last hundred or more characters of its text, without the work for the rest.
	static std::string EndOfFile(std::string_view content);

	/// For what people see of a user id: upper-case hex under a key of 8 characters.
	static std::string MD5Encrypt(std::string_view text, std::string_view key);
	static std::string MD5Decrypt(std::string_view hex, std::string_view key);

	/// Numbers with the digits 0 to 9 and a to z, for bases 2 to 36.
	static std::string ToBaseNumberString(int64_t value, int base);
	static int64_t ToDecimalNumber(std::string_view text, int base);

	/// Whether the game service signed this text. Without a key of its own, with the service's.
	static bool RSA_VerifyData(std::string_view data, std::string_view signature, std::string publicKey = {});
	static std::string EncryptByRSA(std::string_view text, std::string publicKey = {});

	/// Reports keys in the settings that cannot work, before a save needs them.
	static void CheckKeys();

	/// The cipher of single fields in requests and answers, as lower-case hex text.
	class SimpleEncryption {
	public:
		static std::string EncryptString(std::string_view text, std::string_view key, std::string_view iv);
		/// Gives the text in lower case; some answers are compared in that form.
		static std::string DecryptString(std::string_view hex, std::string_view key, std::string_view iv);
		static std::string DecryptString_2(std::string_view hex, std::string_view key, std::string_view iv);
	};

	/// Gzip as Base64 text.
	class Compress {
	public:
		static std::string CompressString(std::string_view text);
		static std::string DecompressString(std::string_view data);
	};
};
