/*
 * Shows the raids on which a teammate took the player along and pays his share of each one.
 * GetNoReceivedTeamReward picks the unpaid raids, Init keeps them and tells RewardPages how many
 * pages there are, and ShowPage pays a raid as it fills its page. The list of received times in
 * the global save, shared by all of the account's games, prevents a second payment. What
 * IslandAssassin adds is gathered over the pages and shown on closing.
 */
#include "game/modes/museum/raids/teams/MuseumTeamRewardPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/items/DropModule.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/museum/Museum.h"
#include "game/save/FileSaveData.h"
#include "game/shop/delivery/PurchaseDropModule.h"

namespace Museum {

COMPONENT_NAME(MuseumTeamRewardPanel)

using Bounties = IslandAssassin::IslandAssassin;

/// The service tells of the same raids in each game of the account.
static std::vector<int64_t> &Received() { return FileSaveData::Me->GSystem.receivedTeamRewardList; }

Records<MuseumRecord::TeamRecord> MuseumTeamRewardPanel::GetNoReceivedTeamReward() {
	Records<Record> waiting = Museum::Instance->museumRecord->teamRecordList;
	// Only the local list is thinned out; the museum's record keeps its entries.
	std::erase_if(waiting, [](auto &record) {
		return record->type != Record::Followed || Util::ArrayContain(Received(), record->time);
	});
	return waiting;
}

void MuseumTeamRewardPanel::Init(Records<Record> records) {
	teamRecordList = std::move(records);
	ShowPages(teamRecordList.size());
}

/// Pays it once, whatever screen shows it how often. What the assassin adds to that.
static Records<PropInfo> Receive(const MuseumRecord::TeamRecord &record, const Records<PropInfo> &goods) {
	if (Util::ArrayContain(Received(), record.time)) return {};
	// The raid's time is its key. It is noted before the goods are handed out, so a later call
	// with the same record stops at the check above and returns an empty bounty.
	Received().push_back(record.time);
	for (auto &prop : goods) DropModule::AddDropProp(prop->Type, prop->ID, prop->Num, DropPropWay::其他);
	auto bounty = Bounties::GiveBounty(Bounties::BountyOrderDropType::博物馆合作, record.star);
	PurchaseDropModule::SaveNow();
	return bounty;
}

void MuseumTeamRewardPanel::ShowPage(size_t page) {
	enum { Multiple = 3418, Points = 3461, Share = 3533, Went = 3565, Stars = 3566 };
	const Record &record = *teamRecordList[page];
	Records<PropInfo> goods = record.OwnGoods();
	// Turning back to a page comes through here again; Receive then returns nothing, while the
	// goods listed below are still worked out from the record.
	MuseumResourceMachine::Combine(bounty, Receive(record, goods));
	std::string colon = Word(Words::Colon);
	SetText("Info/Desc", Format(Word(Went), record.teammateNickName, record.nickName));
	SetText("Info/Star", Word(Stars) + colon + AsText(record.star) + "★");
	SetText("Info/RewardMultiple", Word(Multiple) + colon + "×" + AsText(record.rewardMultiple));
	SetText("Info/RewardPercent", Word(Share) + colon + AsText(record.OwnPercent()) + "%");
	// A record without points counts as 0. Only gains need a sign of their own: 5 is shown as +5,
	// 0 as 0 and -3 as -3.
	int points = record.intrusionIntegral.value_or(0);
	SetText("Info/Integral", Word(Points) + colon + (points >= 1 ? "+" : "") + AsText(points));
	Find<RewardList>("Material")->Show(goods);
	SetText("NoReward", goods.empty() ? Word(Words::None) : "");
}

/// The assassin's presents would cover each page.
void MuseumTeamRewardPanel::OnClose() {
	// The bounty is moved to a local before the base class closes the dialog, so nothing
	// afterwards depends on the members.
	auto found = std::exchange(bounty, {});
	RewardPages::OnClose();
	Bounties::ShowBounty(found);
}

}
