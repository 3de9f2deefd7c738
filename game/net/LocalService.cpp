/*
 * Runs the service inside the game when the build names no address, and keeps its date and
 * language in step. Prepare and Start both test for that empty address, and Start fills it, so
 * Prepare is of use only before Start. After a successful start, a component at the scene's root
 * passes on the game's date in each frame.
 */
#include "game/net/LocalService.h"

#include "engine/files/Paths.h"
#include "engine/net/Network.h"
#include "engine/net/Traffic.h"
#include "engine/plays/PlayHand.h"
#include "engine/scene/Scene.h"
#include "game/app/BuildSettings.h"
#include "game/save/FileSaveData.h"
#include "game/save/TimeSystem.h"
#include "service/Service.h"

static const bool taught = PlayHand::Teach("service", [](PlayHand &, std::string_view command) {
	// The date is set first, so that the command works on the game's present date and not on that
	// of the last frame.
	Service::SetDate(TimeSystem::Date());
	return Service::Do(command);
});

static Service::Options OptionsWith(std::optional<uint64_t> seed) {
	return {Paths::Data() + "/service", BuildSettings::Get("PayloadKey"), BuildSettings::Get("PayloadIV"),
	        TimeSystem::Date(), seed};
}

void LocalService::Prepare(std::optional<uint64_t> seed) {
	if (BuildSettings::Get("GameServiceAddress").empty()) Service::Prepare(OptionsWith(seed));
}

void LocalService::Start(std::optional<uint64_t> seed) {
	if (!BuildSettings::Get("GameServiceAddress").empty()) return;
	auto addresses = Service::Start(OptionsWith(seed));
	Network::Pretend(addresses.has_value());
	if (!addresses) return;
	// From here on the address is no longer empty, so another Start would return at once.
	BuildSettings::Set("GameServiceAddress", addresses->game);
	BuildSettings::Set("AccountServiceAddress", addresses->accounts);
	BuildSettings::Set("TableAddress", addresses->tables);
	BuildSettings::Set("FileStorageAddress", addresses->files);
	BuildSettings::Set("GameServerHost", addresses->host);
	BuildSettings::Set("GatePort", addresses->gatePort);
	Traffic::KeepInStep(seed.has_value());
	Scene::Root()->AddChild("LocalService")->Add<LocalService>();
}

void LocalService::Frame() {
	Traffic::Wait(); // or what was sent earlier in this frame would get either date
	Service::SetDate(TimeSystem::Date());
	Service::SetLanguage(FileSaveData::Me->GSystem.language);
}
