#include "engine/App.h"
#include "engine/Engine.h"
#include "engine/base/Jobs.h"
#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "engine/draw/Video.h"
#include "engine/files/Paths.h"
#include "engine/net/Network.h"
#include "engine/plays/PlayRunner.h"
#include "engine/scene/Clock.h"
#include "engine/sound/Speaker.h"
#include "game/app/MainApp.h"
#include "game/app/StartScene.h"
#include "game/app/text/SetLanguage.h"
#include "game/host/Stores.h"
#include "game/net/LocalService.h"
#include "game/net/ServicesDataMethod.h"
#include "game/save/TimeSystem.h"
#include "game/save/files/GameFilePath.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/world/entry/EntryNotices.h"

#include <algorithm>
#include <chrono>
#include <csignal>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <iostream>
#include <thread>
#include <utility>

namespace {

constexpr const char *Help = R"(Keldmoor, a survival role-playing game.

  --language L   zh, zh-TW or en; the game keeps it
  --size SIZE    of the window, such as 1920x1080
  --channel NAME as the build for that store, in a data folder of its own: TARVIK, TAPTAP, 3839, IOS,
                 VIVO, OPPO, MI, HUAWEI, HONOR, Harmony, YYB, 360, BAIDU or UCSA
  --offline      without a network, and without the game's own service
  --headless     without a window, on made-up time
  --data DIR     where saves, settings and the log lie (default: the user's data folder)
  --play FILE    tap through the game as the script says; '-' reads it from the standard input.
                 Without --data it plays on an empty folder of its own.
  --date DATE    "2026-03-02 09:00:00", the day on which a game without a window begins
  --seed NUMBER  the chance of a game without a window
  --help, --version
)";

struct Options {
	bool headless = false, offline = false;
	bool driven = false;                ///< by the process that reads a play
	std::string channel = Stores::Desk; ///< always the same, as saves stay with their store
	std::string data, play, date = "2026-03-02 09:00:00";
	uint64_t seed = 1;
	Video::Options window;
	std::vector<std::string> forGame; ///< what a play hands on to the game that it starts
};

/// Seconds since 1970 in UTC of a local date; without a window the zone is the game's own.
std::optional<double> ReadDate(const std::string &text) {
	std::tm date{};
	const char *end = strptime(text.c_str(), "%Y-%m-%d", &date);
	if (end && *end) end = strptime(end, " %H:%M:%S", &date);
	if (!end || *end) return {};
	return double(timegm(&date)) - TimeSystem::ZoneAhead;
}

bool ReadSize(std::string_view text, Video::Options &window) {
	constexpr int Smallest = 240, Largest = 8192;
	auto sides = Split(text, "x");
	window.width = ToInt(sides.front()), window.height = ToInt(sides.back());
	auto [shorter, longer] = std::minmax(window.width, window.height);
	return sides.size() == 2 && shorter >= Smallest && longer <= Largest;
}

/// False when the program should end with `code`.
bool Read(int count, char **arguments, Options &options, int &code) {
	code = 0;
	for (int i = 1; i < count; i++) {
		std::string_view option = arguments[i];
		if (option == "--help") {
			std::cout << Help;
			return false;
		}
		if (option == "--version") {
			std::cout << "Keldmoor " << MainApp::Version << "\n";
			return false;
		}
		if (option == "--headless") {
			options.headless = true;
			continue;
		}
		if (option == "--driven") {
			options.driven = true;
			continue;
		}
		if (option == "--offline") {
			options.offline = true;
			options.forGame.emplace_back(option);
			continue;
		}
		std::string value = i + 1 < count ? arguments[i + 1] : "";
		auto seed = ReadInt64(value);
		bool known = true, good = !value.empty();
		if (option == "--data")
			options.data = value;
		else if (option == "--play")
			options.play = value;
		else if (option == "--date")
			good = ReadDate(options.date = value).has_value();
		else if (option == "--seed")
			options.seed = uint64_t(seed.value_or(0)), good = seed.has_value();
		else if (option == "--language")
			good = SetLanguage::Wish(value);
		else if (option == "--channel")
			good = MainApp::PlatformID(options.channel = value).has_value();
		else if (option == "--size")
			good = ReadSize(value, options.window);
		else
			known = false;
		if (option == "--language" || option == "--size" || option == "--channel")
			options.forGame.insert(options.forGame.end(), {std::string(option), value});
		if (!known || !good) {
			std::cerr << (known ? "no good value for " : "unknown option ") << option << "; see --help\n";
			code = 2;
			return false;
		}
		i++;
	}
	return true;
}

int Play(const Options &options, const char *program) {
	PlayRunner::Options run{std::filesystem::read_symlink("/proc/self/exe").string(), options.forGame, options.date,
	                        options.seed};
	if (options.headless) run.extra.push_back("--headless");
	std::filesystem::path own;
	if (options.data.empty()) {
		std::string name = (std::filesystem::temp_directory_path() / "keldmoor-play-XXXXXX").string();
		if (!mkdtemp(name.data())) {
			std::cerr << "no folder for the play\n";
			return 1;
		}
		own = name;
	}
	run.extra.insert(run.extra.end(), {"--data", own.empty() ? options.data : own.string()});
	int code = PlayRunner(run).Run(options.play);
	std::error_code ignored;
	if (!own.empty()) std::filesystem::remove_all(own, ignored);
	return code;
}

/// What the player does next may be on another device. No time passes meanwhile.
void BackUpBeforeTheEnd() {
	using namespace std::chrono;
	constexpr seconds Longest{5};
	if (MainApp::Me->IsCanStart) {
		MainApp::Me->SaveFile(true);
		ServicesDataMethod::ZipFileToUp();
	}
	for (auto end = steady_clock::now() + Longest; ServicesDataMethod::IsBackingUp() && steady_clock::now() < end;) {
		App::Frame(0);
		std::this_thread::sleep_for(milliseconds(5));
	}
}

void RunFrames(bool headless) {
	using namespace std::chrono;
	constexpr float LongestStep = 0.1f; ///< after a pause of the machine the game goes on where it was
	constexpr double ShortestSleep = 60;
	auto last = steady_clock::now();
	double date = Clock::Date();
	bool isAside = false;
	while (!App::Ending()) {
		// Nobody plays a minimised window: after the frame that saves, the game waits as if the device slept. No time
		// passes while that save is sent.
		bool wasAside = std::exchange(isAside, Video::IsMinimized());
		if (wasAside != isAside) Speaker::Mute(isAside);
		if (wasAside && isAside && EntryNotices::MayWait()) {
			std::this_thread::sleep_for(milliseconds(50));
			if (ServicesDataMethod::IsBackingUp()) App::Frame(0);
			continue;
		}
		auto frame = duration_cast<steady_clock::duration>(duration<double>(1.0 / App::FrameRate()));
		// The screen keeps the pace at a window that is shown; nothing does at a hidden one.
		std::this_thread::sleep_until(last + frame - milliseconds(headless ? 0 : 2));
		auto now = steady_clock::now();
		float passed = headless ? 1.0f / App::FrameRate() : duration<float>(now - last).count();
		last = now;
		if (double slept = Clock::Date() - std::exchange(date, Clock::Date()); slept > ShortestSleep)
			EntryNotices::WakeUp(slept); // or the clock was set ahead
		App::Frame(std::min(passed, LongestStep));
		if (!wasAside && isAside && MainApp::Me->IsCanStart) ServicesDataMethod::ZipFileToUp();
	}
	BackUpBeforeTheEnd();
}

} // namespace

int main(int count, char **arguments) {
	Options options;
	int code = 0;
	if (!Read(count, arguments, options, code)) return code;
	if (!options.play.empty()) return Play(options, arguments[0]);

	if (!options.data.empty())
		Paths::SetData(options.data);
	else if (options.channel != Stores::Desk)
		Paths::SetData(Paths::Data() + "-" + options.channel);
	bool isTimeMadeUp = options.headless || options.driven;
	if (isTimeMadeUp) {
		Clock::SetDate(*ReadDate(options.date));
		Random::Seed(options.seed);
		setenv("LC_ALL", "C", 1); // the same game on every device
		WorkAtOnce();
	}
	std::signal(SIGXFSZ, SIG_IGN); // a file that may not grow is like one on a full disk
	if (!Paths::Claim()) {
		constexpr const char *Running =
		    "这个存档文件夹正被另一个游戏使用。\nAnother game is using these saves already.";
		std::cerr << Running << "\n";
		if (!options.headless) Video::Tell("Keldmoor", Running);
		return 1;
	}
	if (options.driven) PlayRunner::Listen();
	options.window.headless = options.headless;
	if (!options.driven) options.window.memory = GameFilePath::OfThisDevice("window.txt");
	if (!Video::Open(options.window)) return 1;
	if (!options.headless) Speaker::Open();
	std::signal(SIGINT, [](int) { App::Quit(); });
	std::signal(SIGTERM, [](int) { App::Quit(); });
	// Who closes the terminal leaves the game as well. Without a window it may have been told to outlive that.
	if (!isTimeMadeUp) std::signal(SIGHUP, [](int) { App::Quit(); });

	if (!TimeSystem::GoOnFromLastSave() && !isTimeMadeUp) TimeSystem::Follow(Clock::LocalDate() - Clock::Date());
	auto seed = isTimeMadeUp ? std::optional(options.seed) : std::nullopt;
	if (!options.offline) LocalService::Prepare(seed);
	StartScene::Build();
	NoviceBenefit::comeUnasked = !options.driven;
	if (options.offline)
		Network::Pretend(false);
	else
		LocalService::Start(seed);
	MainApp::Me->SetPlatform(*MainApp::PlatformID(options.channel));

	if (options.driven)
		PlayRunner::Serve();
	else
		RunFrames(options.headless);

	App::TellQuitting();
	Engine::End();
	Video::Close();
	return 0;
}
