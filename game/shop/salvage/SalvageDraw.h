#pragma once

#include "game/items/costs/Costs.h"
#include "game/shop/salvage/Salvage.h"
#include "tables/lucky_draw.h"

/// The rules of one pool of the salvage. All is rolled, paid, granted and saved in one step; screens only show it.
class SalvageDraw {
public:
	static constexpr int PetPool = 2; ///< the one with a wish list and rewards for going on
	static constexpr int MostADay = 1000, RarePetAt = 20, ChestAt = 40, Wishes = 4;
	static constexpr Cost PetToken{505, 16011, 1};
	enum Group { Boosted = 1, Rare, Good, Common };

	/// The things of a group, with their weights.
	struct Entries {
		CSV::Ints weights, types, ids, counts;
	};
	struct Result {
		std::vector<SalvageDrop> drops;
		int rolls = 0, pointsForRepeats = 0;
	};

	explicit SalvageDraw(const CSV::lucky_draw &row) : row(row) {}
	const CSV::lucky_draw &row;

	static Salvage &Record();
	/// Begins a new day's count, and drops old lines of the log.
	static void RefreshTime();

	bool IsOpen() const;
	Cost Tickets(int rolls) const;
	/// In diamonds; 0 when none are sold.
	int TicketPrice() const;
	Entries Of(int group) const;
	int BoostedIndex() const;
	/// Out of 10000.
	int GetGroupProbability(int group) const;
	/// In percent: of a group, the boosted one counting as rare, and of one of its entries.
	double Chance(int group) const;
	double Chance(int group, int index) const;

	/// Nothing without the tickets.
	std::optional<Result> Draw(int rolls) const;
	void BuyTickets(int count, std::function<void()> bought) const;
	/// The rewards for going on that wait. Each gives what was granted.
	static std::vector<SalvageDrop> DrawRarePet();
	static std::vector<SalvageDrop> OpenChests();
	static void Report(std::string_view key, std::string_view value = "*");

private:
	std::optional<SalvageDrop> GetExtractItem() const;
	void Grant(const SalvageDrop &drop, Result &result) const;
	void Note(int rolls) const;
};
