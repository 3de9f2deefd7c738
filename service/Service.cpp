/*
 * Starts, holds and ends the service that runs in the game's process. Prepare builds a Running on
 * another thread, and Start takes it over, tells the state its addresses and sets the date. After
 * that the other functions reach it through Now(), and do nothing or report failure while it is
 * null.
 */
#include "service/Service.h"

#include "engine/base/Global.h"
#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/net/Traffic.h"
#include "service/core/HttpPort.h"
#include "service/core/SocketPorts.h"
#include "service/core/Spoiler.h"
#include "service/core/StoreTwin.h"
#include "service/players/Players.h"

#include <future>

namespace Service {

namespace {

constexpr const char *Host = "127.0.0.1";

/// The service while it runs. The ports end first, for their threads use the rest.
struct Running {
	State state;
	Spoiler spoiler;
	SocketPorts sockets{state, spoiler};
	HttpPort http{state, spoiler};
	std::weak_ptr<void> isCatchingUp;
	// Declared last and so destroyed first: the future of std::async waits for its task, which
	// still uses the state.
	std::future<void> catchingUp;

	explicit Running(const Options &options) : state(options) {}
	// This body runs before the members' destructors, so the spoiler ends while the ports and the
	// state are still there.
	~Running() { spoiler.End(); }

	/// What is due is done beside the main thread.
	void SetTime(int64_t milliseconds) {
		spoiler.SetTime(milliseconds);
		// One catching up at a time; the weak pointer expires when the running one lets go of its
		// busy token.
		if (!state.SetTime(milliseconds) || !isCatchingUp.expired()) return;
		std::shared_ptr<void> busy = Traffic::Busy();
		isCatchingUp = busy;
		catchingUp = std::async(std::launch::async, [this, busy = std::move(busy)]() mutable {
			state.Change([](State &) {});
			// Let go here, because the closure may live as long as the future and would keep the
			// token with it.
			busy.reset();
		});
	}
};

struct Holder {
	std::unique_ptr<Running> running;
	std::future<std::unique_ptr<Running>> prepared;
	void StopThreads() {
		running.reset();
		prepared = {};
	}
};
Global<Holder> holder;

Running *Now() { return holder->running.get(); }

/// "push ROUTE JSON", to the player who logged in last.
Problem PushToLast(Words words) {
	std::string route = words.Next();
	auto message = Json::Parse(words.Rest());
	if (!message) return "push ROUTE JSON";
	int64_t user = 0;
	Change([&](State &state) { user = Players::Last(state); });
	return Push(user, route, *message) ? Problem() : "he has no game connection";
}

} // namespace

void Prepare(Options options) {
	// Ends a running service and waits for a preparation under way, so that two do not work at the
	// same time.
	holder->StopThreads();
	holder->prepared = std::async(std::launch::async, [options] { return std::make_unique<Running>(options); });
}

std::optional<Addresses> Start(Options options) {
	bool isStarted = Guarded("starting the game service", [&] {
		// After an earlier Prepare its options count, and of those given here just the date is
		// used.
		if (!holder->prepared.valid()) Prepare(options);
		// An exception from the constructor comes out of get(), on this thread and inside Guarded.
		holder->running = holder->prepared.get();
	});
	if (!isStarted) return {};
	// The port can be asked for only now that the service has been built.
	std::string base = Format("http://{0}:{1}", Host, Now()->http.Port());
	Addresses addresses{base, base + "/account", base + "/tables/", base + "/files/", Host, Now()->sockets.GatePort()};
	Change([&](State &state) { state.addresses = addresses; });
	SetDate(options.date);
	return addresses;
}

bool IsRunning() { return Now(); }
static std::string Database(const State &state) { return state.folder + "/service.db"; }

bool HasGoneBack() { return IsRunning() && StoreTwin::TakeLoss(Database(Now()->state)); }

void ExpectAPlayer() {
	Change([](State &state) {
		if (Players::Last(state) == 0) StoreTwin::NoteLoss(Database(state));
	});
}

void SetDate(double secondsSince1970) {
	if (Now()) Now()->SetTime(int64_t(secondsSince1970 * 1000));
}

void SetLanguage(int part) {
	if (Now()) Now()->state.SetLanguage(part);
}

bool Change(const std::function<void(State &)> &change) { return Now() && Now()->state.Change(change); }

std::optional<std::string> Do(std::string_view command) {
	if (!Now()) return "no service runs";
	Words words(command);
	std::string name = words.Next();
	// These two names are taken before the features are asked, so a feature's command of the same
	// name would not be reached.
	if (name == "spoil") return Now()->spoiler.Add(words);
	if (name == "push") return PushToLast(words);
	for (const Feature *feature : Feature::All())
		for (const Command &known : feature->commands) {
			if (known.name != name) continue;
			Problem problem;
			// Keeps two failures apart: the command's own reason, and a change that could not be
			// made.
			return Change([&](State &state) { problem = known.run(state, words); }) ? problem : "the service failed";
		}
	return "the service has no such command";
}

bool Push(int64_t user, const std::string &route, const Json &body) {
	return Now() && Now()->sockets.Push({user, route, body});
}

} // namespace Service
