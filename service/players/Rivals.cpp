#include "service/players/Rivals.h"

#include "engine/base/Texts.h"
#include "service/players/Players.h"

namespace Service {

namespace {

constexpr int64_t PerArea = 1000;

std::vector<Rivals::Rival> Read() {
	std::vector<Rivals::Rival> rivals;
	const Json file = State::Content("rivals");
	for (const Json &rival : file.Elements())
		rivals.push_back({int(rivals.size()) + 1, rival["name"].AsText(), rival["role"].Int(), rival["strength"].Int(),
		                  rival["snapshot"]});
	return rivals;
}

/// They are players of their area like all others, so whatever joins these finds them too.
void Settle(Call &call, Json &) {
	int area = Players::AreaOf(call.state, call.user);
	for (const Rivals::Rival &rival : Rivals::All()) {
		int64_t id = Rivals::IDIn(area, rival);
		call.state.store.Run("INSERT OR IGNORE INTO players (id, account, area, open_id) VALUES (?, 0, ?, ?)",
		                     {id, area, Format("rival {0}", id)});
	}
}

const Added rivals({.login = Settle});

} // namespace

const std::vector<Rivals::Rival> &Rivals::All() {
	static const std::vector<Rival> all = Read();
	return all;
}

const Rivals::Rival *Rivals::Find(int64_t user) {
	auto index = size_t(user % PerArea - 1);
	return user < Players::FirstUser && index < All().size() ? &All()[index] : nullptr;
}

int64_t Rivals::IDIn(int area, const Rival &rival) { return (area + 1) * PerArea + rival.number; }

Json Rivals::Snapshot(const State &state, int64_t user) {
	const Rival *rival = Find(user);
	if (!rival) return {};
	return Json(rival->snapshot).Set("userID", AsText(user)).Set("date", state.Now() / Second);
}

} // namespace Service
