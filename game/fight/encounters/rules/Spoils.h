#pragma once

#include "game/items/PropInfo.h"
#include "game/save/Records.h"

#include <optional>
#include <string>
#include <vector>

namespace CSV {
class instance_event_def;
}

/// What a fight or a piece of work has yielded, entry by entry as it is announced.
class Spoils {
public:
	static constexpr int ArcaneOfWork = 400008, ArcaneOfFights = 400009; ///< rows of drop_def

	std::vector<PropInfo> items;

	void Add(int type, int id, int count) { items.push_back({.ID = id, .Type = type, .Num = count}); }
	void Add(const std::vector<std::string> &dropTexts);
	void Add(const Records<PropInfo> &more);
	/// What stacks is counted together, the rest comes last.
	void Merge(const Spoils &more);

	/// What may come on top at any event: gifts of the Spring Festival, and an arcane weapon from that row.
	void AddFestivalGifts(int eventID);
	void AddArcaneWeapon(int dropID, const CSV::instance_event_def *event);
	/// What is found beside any work, by hand or not. A month card brings more.
	void AddFinds(const CSV::instance_event_def *event);
	/// The first entry of a row that its own roll hits.
	static std::optional<PropInfo> AnalyzeDropID(int DropID);

	std::vector<std::string> DropTexts() const;
	/// Gives it to the player. A screen shows the first so many already; toasts tell of the others.
	void Grant(size_t shown = 0) const;
	/// Toasts for the first so many: the screen that was to show them closes at once.
	void Announce(size_t shown) const;
};

/// By how much the counts of common and of rare things grow where the player has come far.
struct DropFactors {
	float normal = 1, rare = 1;

	/// Of the resource map on which the hero stands, if he does.
	static std::optional<DropFactors> OfPresentMap();
	static DropFactors OfResourceMonster(int variationID);
};

/// What artifacts and the like add to each count at events of a kind.
struct DropBonus {
	float flat = 0, share = 0;

	static DropBonus Of(const CSV::instance_event_def *event);
	float On(int count) const { return (share + 1) * (flat + float(count)); }
};
