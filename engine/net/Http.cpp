/*
 * Runs all HTTP transfers on one background thread with curl's multi interface. Post, Get and Head
 * prepare a Transfer on the caller's thread and hand it to the Carrier, which gives back a job at
 * once. The thread takes up new transfers, moves data, and finishes the job of each that is done.
 * An answer gathers in memory or, for Get, in a file beside the target that takes its place only
 * after success.
 */
#include "engine/net/Http.h"

#include "engine/base/Global.h"
#include "engine/base/Texts.h"
#include "engine/files/Disk.h"
#include "engine/files/Files.h"
#include "engine/net/Network.h"
#include "engine/net/Traffic.h"

#include <curl/curl.h>

#include <algorithm>
#include <atomic>
#include <memory>
#include <mutex>
#include <thread>

namespace {

constexpr size_t LargestBody = 64 << 20;

/// One request and what has come of it.
class Transfer {
public:
	Job<HttpReply> job;

	Transfer(const std::string &url) {
		Set(CURLOPT_URL, url.c_str());
		Set(CURLOPT_PROTOCOLS_STR, "http,https");
		// curl writes here until the handle is cleaned up, so a Transfer must stay where it is; it
		// is neither copied nor moved.
		Set(CURLOPT_ERRORBUFFER, problem);
		Set(CURLOPT_WRITEFUNCTION, &Transfer::Receive);
		Set(CURLOPT_WRITEDATA, this);
		// Leads the Carrier from curl's handle back to this object.
		Set(CURLOPT_PRIVATE, this);
		Set(CURLOPT_NOSIGNAL, 1L);
		if (url.starts_with("http://127.0.0.1:")) Set(CURLOPT_PROXY, "");
		Set(CURLOPT_CONNECTTIMEOUT, 30L);
		Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
		Set(CURLOPT_LOW_SPEED_TIME, 60L);
	}
	// The handle goes first, as it still refers to the headers. A file left half-written by a
	// dropped transfer goes too.
	~Transfer() {
		curl_easy_cleanup(handle);
		curl_slist_free_all(sentHeaders);
		DropAside();
	}
	Transfer(const Transfer &) = delete;
	Transfer &operator=(const Transfer &) = delete;

	CURL *Handle() const { return handle; }
	template<class T> void Set(CURLoption option, T value) { curl_easy_setopt(handle, option, value); }
	void Send(const std::string &json) {
		sentHeaders = curl_slist_append(sentHeaders, "Content-Type: application/json;charset=utf-8");
		// Else a large body first waits a second for the server's consent.
		sentHeaders = curl_slist_append(sentHeaders, "Expect:");
		Set(CURLOPT_HTTPHEADER, sentHeaders);
		// The size has to be set before the text, as curl copies just so many bytes at that
		// moment.
		Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(json.size()));
		Set(CURLOPT_COPYPOSTFIELDS, json.data());
	}
	void SaveTo(std::string path) {
		file = std::move(path);
		aside = file + ".new";
	}

	// Settles the outcome on the carrier's thread. The first error found stays: one from Take
	// comes before a status such as "HTTP 404", and that before curl's own message.
	void Finish(CURLcode result) {
		long status = 0;
		curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
		reply.status = int(status);
		// The -1 stands for the last request, so after redirects only the final answer's headers
		// are kept.
		for (curl_header *header = nullptr; (header = curl_easy_nextheader(handle, CURLH_HEADER, -1, header));)
			reply.headers.emplace_back(header->name, header->value);
		if (reply.error.empty() && status >= 400) reply.error = Format("HTTP {0}", reply.status);
		if (reply.error.empty() && result != CURLE_OK) reply.error = *problem ? problem : curl_easy_strerror(result);
		// An empty answer never reached Take, so its file is made here. The content is flushed
		// before the rename, else a power cut could leave the new name with incomplete content.
		if (!file.empty() && reply.error.empty() &&
		    ((received == 0 && !Files::WriteUnflushed(aside, "")) || !Files::Flush(aside) ||
		     !Files::Rename(aside, file)))
			reply.error = "can't write " + file;
		// Before anyone knows the end, since he may write the same file at once.
		DropAside();
		job.Finish(std::move(reply));
	}

private:
	void DropAside() {
		if (!aside.empty() && Files::Exists(aside)) Disk::Current().Remove(aside);
		aside.clear();
	}
	// Returning 0 for bytes that were not taken makes curl end the transfer.
	static size_t Receive(char *bytes, size_t, size_t count, void *self) {
		return static_cast<Transfer *>(self)->Take({bytes, count}) ? count : 0;
	}
	bool Take(std::string_view bytes) {
		if (!file.empty()) {
			// The first piece goes without a place, later ones to where the last ended: after 1000
			// bytes, the next is written at 1000.
			auto place = received == 0 ? std::optional<uint64_t>() : received;
			if (Disk::Current().Write(aside, bytes, place) != 0) reply.error = "can't write " + file;
			received += bytes.size();
		} else if (reply.body.size() + bytes.size() > LargestBody) {
			reply.error = "the answer is too large";
		} else {
			reply.body += bytes;
		}
		return reply.error.empty();
	}

	CURL *handle = curl_easy_init();
	curl_slist *sentHeaders = nullptr;
	char problem[CURL_ERROR_SIZE] = "";
	std::string file, aside;
	uint64_t received = 0;
	HttpReply reply;
};

/// The thread on which all transfers run. It starts with the first.
class Carrier {
public:
	~Carrier() { StopThreads(); }

	Job<HttpReply> Start(std::unique_ptr<Transfer> transfer) {
		// Copied first, since the transfer is moved away below and may be done before this
		// returns.
		Job<HttpReply> job = transfer->job;
		if (Network::IsCut()) return job.Finish({.error = "no network"}), job;
		std::lock_guard lock(mutex);
		if (ending) return job;
		Traffic::Expect(job);
		fresh.push_back(std::move(transfer));
		// Also true after StopThreads, so a later request starts a new thread.
		if (!thread.joinable()) {
			transfers = curl_multi_init();
			thread = std::thread([this] { Work(); });
		}
		// Ends the thread's wait, so that the new transfer need not stand by for up to a second.
		curl_multi_wakeup(transfers);
		return job;
	}

	// Ends the thread first, then drops what was still under way without calling Finish. Does
	// nothing when no thread was started.
	void StopThreads() {
		{
			std::lock_guard lock(mutex);
			if (!thread.joinable()) return;
			ending = true;
			curl_multi_wakeup(transfers);
		}
		// Without the lock, because Work needs it to get through its round.
		thread.join();
		std::lock_guard lock(mutex);
		fresh.clear();
		for (auto &transfer : running) {
			// Handles have to leave the multi handle before either of them is cleaned up.
			curl_multi_remove_handle(transfers, transfer->Handle());
			// Does not wait for the answer about an address.
			transfer->Set(CURLOPT_QUICK_EXIT, 1L);
		}
		running.clear();
		curl_multi_cleanup(transfers);
		ending = false;
	}

private:
	void Work() {
		while (!ending) {
			{
				// Held only while new transfers are taken over, so Start never waits for network
				// work.
				std::lock_guard lock(mutex);
				for (auto &transfer : fresh) {
					curl_multi_add_handle(transfers, transfer->Handle());
					running.push_back(std::move(transfer));
				}
				fresh.clear();
			}
			int left = 0;
			curl_multi_perform(transfers, &left);
			while (CURLMsg *message = curl_multi_info_read(transfers, &left)) {
				if (message->msg != CURLMSG_DONE) continue;
				// Read before the handle is removed, as the message is invalid from then on.
				CURLcode result = message->data.result;
				Transfer *done = nullptr;
				curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &done);
				curl_multi_remove_handle(transfers, done->Handle());
				done->Finish(result);
				// Destroys the transfer, so nothing may use it afterwards.
				std::erase_if(running, [&](auto &transfer) { return transfer.get() == done; });
			}
			// Sleeps until a socket has something to do, a wakeup comes or a second is over.
			curl_multi_poll(transfers, nullptr, 0, 1000, nullptr);
		}
	}

	std::mutex mutex; ///< over what Start changes
	// The first is shared under the mutex; the second belongs to the thread alone until that has
	// been joined.
	std::vector<std::unique_ptr<Transfer>> fresh, running;
	CURLM *transfers = nullptr;
	std::thread thread;
	std::atomic<bool> ending = false;
};

Global<Carrier> carrier;

std::unique_ptr<Transfer> Prepare(const std::string &url) {
	// A static is initialised once even when several threads come here together, and before the
	// first handle is made.
	[[maybe_unused]] static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
	return std::make_unique<Transfer>(url);
}

} // namespace

std::string HttpReply::Header(std::string_view name) const {
	for (auto &[known, value] : headers)
		if (ToLower(known) == ToLower(std::string(name))) return value;
	return {};
}

Job<HttpReply> Http::Post(std::string url, std::string json) {
	auto transfer = Prepare(url);
	transfer->Send(json);
	return carrier->Start(std::move(transfer));
}

Job<HttpReply> Http::Get(std::string url, std::string file) {
	auto transfer = Prepare(url);
	transfer->Set(CURLOPT_FOLLOWLOCATION, 1L);
	transfer->Set(CURLOPT_MAXREDIRS, 10L);
	// Else the page that comes with an error status would be written to the file.
	transfer->Set(CURLOPT_FAILONERROR, 1L);
	transfer->SaveTo(std::move(file));
	return carrier->Start(std::move(transfer));
}

Job<HttpReply> Http::Head(std::string url, double seconds) {
	auto transfer = Prepare(url);
	transfer->Set(CURLOPT_NOBODY, 1L);
	// Limits the whole request, unlike the general limits for connecting and standstill: 5 seconds
	// become 5000.
	transfer->Set(CURLOPT_TIMEOUT_MS, long(seconds * 1000));
	return carrier->Start(std::move(transfer));
}
