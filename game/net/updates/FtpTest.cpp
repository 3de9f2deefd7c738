/*
 * Sends the zipped player files to a folder of the player on an FTP server, and fetches them into
 * the same local file. Both ways begin with ServerFor, which yields no server unless an address is
 * set and the player's name is plain.
 */
#include "game/net/updates/FtpTest.h"

#include "engine/files/Files.h"
#include "engine/net/Ftp.h"
#include "game/app/BuildSettings.h"
#include "game/app/Log.h"
#include "game/save/files/GameFilePath.h"

namespace {

// The name becomes one part of a remote path, so separators, control characters, "." and ".." are
// refused: "12345" passes, "a/b" does not. The character is taken as unsigned, or the bytes of
// UTF-8 text could count as less than a space.
bool IsPlainName(std::string_view name) {
	auto isOdd = [](unsigned char character) { return character < ' ' || character == '/' || character == '\\'; };
	return !name.empty() && name != "." && name != ".." && std::ranges::none_of(name, isOdd);
}

std::optional<Ftp> ServerFor(std::string_view player) {
	std::string address = BuildSettings::Get("SupportFtpAddress");
	if (address.empty() || !IsPlainName(player)) return {};
	return Ftp(address, BuildSettings::Get("SupportFtpUser"), BuildSettings::Get("SupportFtpPassword"));
}

bool Failed(const Ftp &server) {
	Log::Error("the support's server: {0}", server.Error());
	return false;
}

// False means either that the folder is not listed or that listing failed; only the second is
// logged.
bool CheckDirectoryExist(Ftp &server, std::string_view folder, std::string_view name) {
	auto names = server.List(std::string(folder));
	return names ? std::ranges::count(*names, name) > 0 : Failed(server);
}

std::string ArchiveOf(std::string_view folder, std::string_view player) {
	return Format("{0}/{1}/PlayerFile.zip", folder, player);
}

} // namespace

bool FtpTest::UpText(std::string_view ftpPathName, std::string_view ftpMunuName) {
	auto server = ServerFor(ftpMunuName);
	if (!server) return false;
	auto archive = Files::Read(GameFilePath::GetZipPath());
	if (!archive) {
		Log::Error("文件：“{0}” 不存在！", GameFilePath::GetZipPath());
		return false;
	}
	// A folder that could not be made is logged and no more. It may exist after all when only the
	// listing failed, so Store decides the result.
	if (!CheckDirectoryExist(*server, ftpPathName, ftpMunuName) &&
	    !server->MakeFolder(std::string(ftpPathName), std::string(ftpMunuName)))
		Failed(*server);
	return server->Store(ArchiveOf(ftpPathName, ftpMunuName), std::move(*archive)) || Failed(*server);
}

bool FtpTest::LoadText(std::string_view ftpPathName, std::string_view ftpMunuName) {
	auto server = ServerFor(ftpMunuName);
	if (!server || !CheckDirectoryExist(*server, ftpPathName, ftpMunuName)) return false;
	auto archive = server->Fetch(ArchiveOf(ftpPathName, ftpMunuName));
	return archive && Files::Write(GameFilePath::GetZipPath(), *archive);
}
