/*
 * Carries out each FTP call as one blocking curl transfer with a handle of its own, which is gone
 * when the call returns. The public methods build a Transfer, add the options of their case and
 * call Run, which leaves the outcome in the server's error text. Content passes through
 * Transfer::bytes in either direction.
 */
#include "engine/net/Ftp.h"

#include "engine/base/Texts.h"
#include "engine/net/Network.h"

#include <curl/curl.h>

#include <memory>

/// One exchange with the server, on a connection of its own.
class Ftp::Transfer {
public:
	std::string bytes; ///< to be sent, or received

	Transfer(Ftp &server, const std::string &path) : server(server) {
		// Each part is escaped by itself, so the '/' between them stay: "a b/c" becomes "a%20b/c".
		std::vector<std::string> parts = Split(path, "/");
		for (std::string &part : parts) part = Escaped(part);
		Set(CURLOPT_URL, (server.address + Join(parts, "/")).c_str());
		Set(CURLOPT_PROTOCOLS_STR, "ftp,ftps");
		Set(CURLOPT_USERNAME, server.user.c_str());
		Set(CURLOPT_PASSWORD, server.password.c_str());
		// An empty proxy also overrides one from the environment, which could not reach this
		// machine's own server.
		if (server.address.starts_with("ftp://127.0.0.1:")) Set(CURLOPT_PROXY, "");
		// Keeps curl from using signals, which do not go well with several threads.
		Set(CURLOPT_NOSIGNAL, 1L);
		Set(CURLOPT_CONNECTTIMEOUT, 15L);
		Set(CURLOPT_SERVER_RESPONSE_TIMEOUT, 30L);
		// Gives up when less than 1 byte a second has moved for 30 seconds; a slow but living
		// transfer may take as long as it needs.
		Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
		Set(CURLOPT_LOW_SPEED_TIME, 30L);
		Set(CURLOPT_WRITEFUNCTION, &Transfer::Receive);
		Set(CURLOPT_WRITEDATA, this);
		Set(CURLOPT_READFUNCTION, &Transfer::Send);
		Set(CURLOPT_READDATA, this);
	}

	template<class T> void Set(CURLoption option, T value) { curl_easy_setopt(handle.get(), option, value); }

	bool Run() {
		CURLcode result = Network::IsCut() ? CURLE_COULDNT_CONNECT : curl_easy_perform(handle.get());
		// A success clears the text, so it always belongs to the last Run.
		server.error = result == CURLE_OK ? "" : curl_easy_strerror(result);
		return result == CURLE_OK;
	}

private:
	static constexpr size_t LargestFile = 256 << 20;

	std::string Escaped(const std::string &name) {
		std::unique_ptr<char, decltype(&curl_free)> escaped(
		    curl_easy_escape(handle.get(), name.data(), int(name.size())), curl_free);
		return escaped ? escaped.get() : "";
	}
	static size_t Receive(char *from, size_t, size_t count, void *self) {
		std::string &bytes = static_cast<Transfer *>(self)->bytes;
		// Any count but the given one makes curl end the transfer with an error.
		return bytes.append(from, count).size() > LargestFile ? 0 : count;
	}
	static size_t Send(char *to, size_t, size_t room, void *self) {
		auto *transfer = static_cast<Transfer *>(self);
		// Copies what still fits and moves on; once all is sent the count is 0, which tells curl
		// that the content is over.
		size_t count = transfer->bytes.copy(to, room, transfer->sent);
		transfer->sent += count;
		return count;
	}

	Ftp &server;
	std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> handle{curl_easy_init(), curl_easy_cleanup};
	size_t sent = 0;
};

Ftp::Ftp(std::string address, std::string user, std::string password)
    : address(std::move(address)), user(std::move(user)), password(std::move(password)) {}

std::optional<std::vector<std::string>> Ftp::List(const std::string &folder) {
	// The '/' at the end makes curl take the path for a folder, not a file.
	Transfer transfer(*this, folder + "/");
	transfer.Set(CURLOPT_DIRLISTONLY, 1L);
	if (!transfer.Run()) return {};
	// Servers end lines with "\r\n" or "\n"; the empty text after the last one is no name.
	std::vector<std::string> names = Split(Replace(transfer.bytes, "\r", ""), "\n");
	std::erase(names, "");
	return names;
}

bool Ftp::MakeFolder(const std::string &parent, const std::string &name) {
	// The name goes into a command line as it is, and a line break would begin a second command.
	if (name.find_first_of("\r\n") != name.npos) return error = "a line break in a name", false;
	// curl does not copy the list, so it has to live until Run is over.
	std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> command(
	    curl_slist_append(nullptr, ("MKD " + name).c_str()), curl_slist_free_all);
	Transfer transfer(*this, parent + "/");
	// Transfers no content: curl only enters the parent folder, and the command that follows makes
	// the name in there.
	transfer.Set(CURLOPT_NOBODY, 1L);
	transfer.Set(CURLOPT_POSTQUOTE, command.get());
	return transfer.Run();
}

bool Ftp::Store(const std::string &path, std::string bytes) {
	Transfer transfer(*this, path);
	transfer.Set(CURLOPT_UPLOAD, 1L);
	// Has to come before the move, which takes the size away.
	transfer.Set(CURLOPT_INFILESIZE_LARGE, curl_off_t(bytes.size()));
	transfer.bytes = std::move(bytes);
	return transfer.Run();
}

std::optional<std::string> Ftp::Fetch(const std::string &path) {
	Transfer transfer(*this, path);
	if (!transfer.Run()) return {};
	return std::move(transfer.bytes);
}
