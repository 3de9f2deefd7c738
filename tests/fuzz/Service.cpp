// Whatever two players ask of the service, and however often. Each input is another conversation.

#include "engine/base/Report.h"
#include "game/config/CSVManager.h"
#include "tests/TempFolder.h"
#include "tests/fuzz/AnyRequest.h"

#include <cstdio>
#include <cstdlib>

extern "C" int LLVMFuzzerTestOneInput(const uint8_t *data, size_t size) {
	static const bool isReady = [] {
		// What happens by itself has nobody to tell that it failed.
		ListenToReports([](Severity severity, std::string_view text) {
			if (severity == Severity::Error) throw std::runtime_error(std::string(text));
		});
		return CSVManager::LoadAll("tab");
	}();
	if (!isReady) std::abort();
	TempFolder folder;
	AnyRequest players(folder.path, {reinterpret_cast<const char *>(data), size});
	for (int i = 0; i < 50; i++)
		if (std::string wrong = players.Ask(); !wrong.empty()) {
			std::fputs(wrong.c_str(), stderr);
			std::abort();
		}
	return 0;
}
