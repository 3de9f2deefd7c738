/*
 * Exercises the encryption of save files, the encoding of single fields, compression, number bases
 * and RSA signatures. Save files go through ToFile and FromFile, which have to agree on the
 * present key, while FromFile also takes files under the earlier key and plain JSON. The fixture
 * resets the globals after each test. Most helpers report bad input by an empty string, zero or
 * false, and the tests pin down which.
 */
#include "game/save/files/FileEncryption.h"
#include "engine/base/Global.h"
#include "engine/base/Json.h"
#include "engine/base/Texts.h"
#include "game/app/BuildSettings.h"
#include "game/save/files/FileCompression.h"
#include "tests/DevelopmentKey.h"

#include <gtest/gtest.h>
#include <openssl/evp.h>
#include <openssl/pem.h>

namespace {

// 32 and 16 bytes, the sizes of an AES-256 key and of an AES block.
const std::string Key = "0123456789abcdefghijklmnopqrstuv", Iv = "ABCDEFGHIJKLMNOP";

struct FileEncryptionTest : testing::Test {
	~FileEncryptionTest() override { ResetGlobals(); }
};

/// A save file as a build with this key wrote it.
std::string FileUnder(std::string_view key, std::string_view json) {
	bool success = false;
	return FileEncryption::AesEncrypt(json, key, success);
}

} // namespace

TEST_F(FileEncryptionTest, SaveFilesOpenInAllTheirForms) {
	std::string json = R"({"Name":"小明","ID":1})";
	std::string file = FileEncryption::ToFile(json);
	EXPECT_EQ(file.find("Name"), std::string::npos);
	std::string earlier = FileUnder(BuildSettings::Get("EarlierSaveKey"), json);
	EXPECT_NE(earlier, file);
	// The four forms are the present key, the earlier key, plain JSON, and plain JSON after a line
	// break.
	for (const std::string &content : {file, earlier, json, "\n" + json})
		EXPECT_EQ(FileEncryption::FromFile(content).value_or(Json()).Write(), json);
	// Empty or one-character content counts as a null document, not as an error, unlike the
	// damaged files below.
	EXPECT_TRUE(FileEncryption::FromFile("")->IsNull());
	EXPECT_TRUE(FileEncryption::FromFile("x")->IsNull());
	std::string error;
	// In turn: the first four characters are missing, the key is unknown, the JSON is cut short,
	// and a line break precedes encrypted content, which is accepted only before plain JSON.
	for (const std::string &damaged : {file.substr(4), FileUnder(Key, json), std::string("{\"a\":"), "\n" + file})
		EXPECT_FALSE(FileEncryption::FromFile(damaged, &error));
	EXPECT_NE(error, "");
}

TEST_F(FileEncryptionTest, TheEndOfASaveFileOpensByItself) {
	// The lengths run through every remainder of the 16-byte block, so the padding takes all its
	// sizes.
	for (size_t length = 2; length < 400; length++) {
		std::string json = "{" + std::string(length - 2, 'x') + "}",
		            end = FileEncryption::EndOfFile(FileEncryption::ToFile(json));
		ASSERT_TRUE(json.ends_with(end)) << length;
		// The end has at least 100 bytes, or the whole text if that is shorter.
		ASSERT_GE(end.size(), std::min<size_t>(length, 100));
	}
	EXPECT_EQ(FileEncryption::EndOfFile("\n{}"), "\n{}");
}

// About one text in 256 seems to open under the wrong key. Such files of an earlier build must still be read.
TEST_F(FileEncryptionTest, AWrongKeyThatFitsByChanceIsNotBelieved) {
	std::string present = BuildSettings::Get("SaveKey"), earlier = BuildSettings::Get("EarlierSaveKey");
	int fits = 0;
	for (int i = 0; i < 2000; i++) {
		std::string json = Format("{\"ID\":{0}}", i), file = FileUnder(earlier, json);
		bool success = false;
		// Tried with the wrong key only to count the chance fits; at one in 256, about eight of
		// 2000 are to be expected.
		FileEncryption::AesDecrypt(file, present, success);
		fits += success;
		ASSERT_EQ(FileEncryption::FromFile(file).value_or(Json()).Write(), json);
	}
	// Without a single fit the loop would have proved nothing about the case.
	EXPECT_GT(fits, 0);
}

TEST_F(FileEncryptionTest, ASaveIsWrittenOpenRatherThanNotAtAll) {
	BuildSettings::Set("SaveKey", "too short");
	// With an unusable key ToFile returns the JSON unencrypted, and FromFile still reads it.
	EXPECT_EQ(FileEncryption::ToFile("{}"), "{}");
	EXPECT_EQ(FileEncryption::FromFile("{}"), Json::Object());
	EXPECT_EQ(FileEncryption::AesDecrypt("plain"), "plain");
	EXPECT_EQ(FileEncryption::AesEncrypt(""), "");
}

TEST_F(FileEncryptionTest, FieldsTravelAsHex) {
	using Fields = FileEncryption::SimpleEncryption;
	std::string hex = Fields::EncryptString("Ab小", Key, Iv);
	EXPECT_EQ(hex.find_first_not_of("0123456789abcdef"), std::string::npos);
	EXPECT_EQ(Fields::DecryptString_2(hex, Key, Iv), "Ab小");
	// DecryptString returns lower case, so "Ab" becomes "ab"; DecryptString_2 keeps the case.
	EXPECT_EQ(Fields::DecryptString(hex, Key, Iv), "ab小");
	// A leading byte order mark is lost on the way there and back.
	EXPECT_EQ(Fields::DecryptString_2(Fields::EncryptString("\uFEFFa", Key, Iv), Key, Iv), "a");
	// An odd number of hex digits can't be whole bytes and gives an empty text.
	EXPECT_EQ(Fields::DecryptString_2(hex.substr(1), Key, Iv), "");
	EXPECT_EQ(Fields::EncryptString("a", Key, "short"), "");

	std::string packed = FileEncryption::Compress::CompressString("小明");
	EXPECT_EQ(FileEncryption::Compress::DecompressString(packed), "小明");
	EXPECT_EQ(FileEncryption::Compress::DecompressString("?"), "");
	// Two MiB of one character pack into very little, so it is the unpacked size that is refused.
	packed = FileEncryption::Compress::CompressString(std::string(2 << 20, '['));
	EXPECT_EQ(FileEncryption::Compress::DecompressString(packed), "") << "too large for what other players send";

	// The bytes were made with the openssl program.
	EXPECT_EQ(FileEncryption::MD5Encrypt("小明 saves", "12345678"), "07325728B5E23598867FF6235D9C6770");
	// In spite of its name this is a cipher that can be undone, not a hash. It reads lower-case
	// hex too, though MD5Encrypt writes upper case.
	EXPECT_EQ(FileEncryption::MD5Decrypt("07325728b5e23598867ff6235d9c6770", "12345678"), "小明 saves");
	EXPECT_EQ(FileEncryption::MD5Decrypt("07", "12345678"), "");
	EXPECT_EQ(FileEncryption::MD5Encrypt("a", "short"), "");
	// This is the MD5 of "abc" with each byte written without a leading zero: 90 01 50 becomes
	// "90150", so the text has 31 digits, not 32. Passwords of archives depend on this form.
	EXPECT_EQ(FileCompression::encrypt("abc"), "90150983CD24FB0D6963F7D28E17F72");
}

TEST_F(FileEncryptionTest, NumbersInOtherBases) {
	struct {
		int64_t value;
		int base;
		const char *text;
	} cases[] = {{0, 36, "0"},     {35, 36, "z"},   {36, 36, "10"},
	             {1295, 36, "zz"}, {255, 16, "ff"}, {INT64_MAX, 36, "1y2p0ij32e8e7"}};
	for (auto &[value, base, text] : cases) {
		EXPECT_EQ(FileEncryption::ToBaseNumberString(value, base), text);
		// The largest value is checked in one direction only.
		if (value != INT64_MAX) EXPECT_EQ(FileEncryption::ToDecimalNumber(text, base), value);
	}
	// Bases outside 2 to 36 give an empty text or 0.
	for (int base : {37, 1, 0, -1}) {
		EXPECT_EQ(FileEncryption::ToBaseNumberString(5, base), "");
		EXPECT_EQ(FileEncryption::ToDecimalNumber("5", base), 0);
	}
	// Digits are lower case, so "Z" is not 35 but yields -1.
	EXPECT_EQ(FileEncryption::ToDecimalNumber("Z", 36), -1);
	EXPECT_EQ(FileEncryption::ToDecimalNumber("", 36), 0);
	// The result isn't checked; the call only has to return for input far beyond 64 bits.
	FileEncryption::ToDecimalNumber(std::string(1000, 'Z'), 36);
}

TEST_F(FileEncryptionTest, TheServicesSignatureCounts) {
	// 128 bytes are the signature of a 1024-bit RSA key.
	std::string data = R"({"code":"10000"})", signature(128, '\0');
	std::string pem = DevelopmentKey();
	BIO *text = BIO_new_mem_buf(pem.c_str(), -1);
	EVP_PKEY *key = PEM_read_bio_PrivateKey(text, nullptr, nullptr, nullptr);
	EVP_MD_CTX *context = EVP_MD_CTX_new();
	size_t length = signature.size();
	EVP_DigestSignInit(context, nullptr, EVP_sha1(), nullptr, key);
	EVP_DigestSign(context, reinterpret_cast<unsigned char *>(signature.data()), &length,
	               reinterpret_cast<const unsigned char *>(data.data()), data.size());
	EVP_MD_CTX_free(context);
	EVP_PKEY_free(key);
	BIO_free(text);
	// Base64 turns each 3 bytes, or the rest of them, into 4 characters: 128 bytes make 43 groups
	// and 172 characters. EVP_EncodeBlock also writes a closing zero, which falls on the string's
	// own terminator.
	std::string base64(172, '\0');
	EVP_EncodeBlock(reinterpret_cast<unsigned char *>(base64.data()),
	                reinterpret_cast<const unsigned char *>(signature.data()), int(length));

	EXPECT_TRUE(FileEncryption::RSA_VerifyData(data, base64));
	EXPECT_FALSE(FileEncryption::RSA_VerifyData(data + " ", base64));
	EXPECT_FALSE(FileEncryption::RSA_VerifyData(data, base64, "<another/>"));
	EXPECT_FALSE(FileEncryption::RSA_VerifyData(data, ""));
	EXPECT_FALSE(FileEncryption::RSA_VerifyData(data, "?"));
	EXPECT_EQ(FileEncryption::EncryptByRSA("a").size(), 172u);
	// PKCS #1 v1.5 padding takes 11 of the 128 bytes and leaves 117, so 118 is one too many.
	EXPECT_EQ(FileEncryption::EncryptByRSA(std::string(118, 'a')), "");
	EXPECT_EQ(FileEncryption::EncryptByRSA(""), "");
}
