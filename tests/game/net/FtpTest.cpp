/*
 * Sends the player's archive to an FTP server and fetches it back, against a real server that a
 * Python process runs on a temporary folder. FtpServer starts the process and learns its port; the
 * test writes address, user and password into the settings one after the other and expects failure
 * until all are there.
 */
#include "game/net/updates/FtpTest.h"

#include "engine/files/Files.h"
#include "game/app/BuildSettings.h"
#include "game/save/files/GameFilePath.h"
#include "tests/Game.h"

#include <gtest/gtest.h>

#include <csignal>
#include <cstdio>

namespace {

/// A real FTP server on a folder of its own, for one test.
class FtpServer {
public:
	TempFolder root;
	int port = 0;

	FtpServer() {
		// Port 0 lets the system choose a free one. The server is bound before the line with
		// process and port is printed, so the port can be used as soon as it is read. The shell
		// gets the script in single quotes, so it may contain none.
		std::string script = "import os, sys\n"
		                     "from pyftpdlib import authorizers, handlers, servers\n"
		                     "users = handlers.FTPHandler.authorizer = authorizers.DummyAuthorizer()\n"
		                     "users.add_user(\"support\", \"secret\", sys.argv[1], perm=\"elrmw\")\n"
		                     "handlers.FTPHandler.auth_failed_timeout = 0.01\n"
		                     "server = servers.FTPServer((\"127.0.0.1\", 0), handlers.FTPHandler)\n"
		                     "print(os.getpid(), server.address[1], flush=True)\n"
		                     "server.serve_forever()";
		output = popen(("exec /usr/bin/python3 -c '" + script + "' " + root.path + " 2>/dev/null").c_str(), "r");
		if (std::fscanf(output, "%d %d", &process, &port) != 2) ADD_FAILURE() << "python3-pyftpdlib is missing";
	}
	~FtpServer() {
		// The kill has to come first, since pclose waits for a process that would serve forever.
		// If nothing could be read, process is 0, and kill would hit the whole process group of
		// the test.
		if (process > 0) kill(process, SIGKILL);
		pclose(output);
	}

private:
	FILE *output = nullptr;
	int process = 0;
};

TEST(NetFtp, TheArchiveTravelsToThePlayersOwnFolderAndBack) {
	Game game;
	// The length is given because a zero byte lies inside; together with the line break it shows
	// that nothing is cut off or translated on the way.
	std::string archive = GameFilePath::GetZipPath(), bytes("PK\r\n\0\xff", 6);
	Files::Write(archive, bytes);
	EXPECT_FALSE(FtpTest::UpText("GM_Up", "ann")) << "there is no server in the settings";

	FtpServer server;
	// A folder without an archive whose name begins like ann: neither it nor the shorter "an" may
	// bring ann's file.
	Files::MakeFolder(server.root / "Keldmoor2/GM_Up/annabel");
	BuildSettings::Set("SupportFtpAddress", Format("ftp://127.0.0.1:{0}/Keldmoor2/", server.port));
	BuildSettings::Set("SupportFtpUser", "support");
	EXPECT_FALSE(FtpTest::UpText("GM_Up", "ann")) << "without the password";
	BuildSettings::Set("SupportFtpPassword", "secret");
	for (std::string player : {"ann", "ann", "小 明%2F?#@b.cn"}) {
		EXPECT_TRUE(FtpTest::UpText("GM_Up", player));
		EXPECT_EQ(Files::Read(server.root / ("Keldmoor2/GM_Up/" + player + "/PlayerFile.zip")), bytes) << player;
	}
	for (const char *player : {"", ".", "..", "../GM_Up", "a/b", "a\\b", "a\r\nDELE x"})
		EXPECT_FALSE(FtpTest::UpText("GM_Up", player)) << player;
	EXPECT_EQ(Files::FoldersIn(server.root / "Keldmoor2/GM_Up").size(), 3u);

	Files::Write(archive, "other");
	EXPECT_FALSE(FtpTest::LoadText("GM_Up", "an"));
	EXPECT_FALSE(FtpTest::LoadText("GM_Up", "annabel"));
	EXPECT_EQ(Files::Read(archive), "other");
	EXPECT_TRUE(FtpTest::LoadText("GM_Up", "ann"));
	EXPECT_EQ(Files::Read(archive), bytes);
}

} // namespace
