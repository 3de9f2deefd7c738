/*
 * Turns the game service's JSON about museum raids into records and works out the goods each raid
 * brought. Init replaces whole lists through Read, while the Add methods append single records;
 * both go through AddTo, which lists a record once its own Init has accepted it. Goods are
 * computed on demand from stars, plundered minutes and the multiplier. A record's time is its key,
 * against which the player's notes on revenges and rewards are matched.
 */
#include "game/modes/museum/raids/records/MuseumRecord.h"

#include "game/app/Log.h"
#include "game/items/PropInfo.h"
#include "game/modes/museum/Museum.h"
#include "game/net/SensitiveWords.h"
#include "game/save/FileSaveData.h"
#include "tables/museum_plunder_assessment.h"

#include <algorithm>

namespace Museum {

static std::string NameIn(const Json &record, const char *key) {
	return SensitiveWords::BlockSensitiveWords(record[key].AsText());
}

static Plunder PlunderIn(const Json &minutesOfMachines) {
	Plunder plunder;
	// The minutes come as JSON text inside a field, hence the second parse. Text that cannot be
	// parsed gives an empty Plunder and does not reject the record.
	if (auto machines = Json::Parse(minutesOfMachines.AsText()))
		for (auto &[machine, minutes] : machines->Members()) plunder[machine] = minutes.Int();
	return plunder;
}

bool MuseumRecord::Record::Init(const Json &record) {
	if (!HasAll(record, {"userID", "nickName", "star", "time"})) return false;
	userID = record["userID"].Int();
	nickName = NameIn(record, "nickName");
	star = record["star"].Int();
	time = record["time"].Int64();
	plunderInfo = PlunderIn(record["plunderInfo"]);
	avengedPlunder = PlunderIn(record["avengedPlunder"]);
	revengePara = record["revengePara"].Int();
	rewardMultiple = record["rewardMultiple"].Double(1);
	if (record.Has("intrusionIntegral")) intrusionIntegral = record["intrusionIntegral"].Int();
	return true;
}

bool MuseumRecord::TeamRecord::Init(const Json &record) {
	// The team's keys are checked before Record::Init writes, and that one checks its own first,
	// so a refusal by either leaves the fields as they were.
	if (!HasAll(record, {"type", "teammateUserID", "teammateNickName", "rewardPercent"}) || !Record::Init(record))
		return false;
	type = record["type"].Int();
	teammateUserID = record["teammateUserID"].Int();
	teammateNickName = NameIn(record, "teammateNickName");
	rewardPercent = record["rewardPercent"].Int();
	return true;
}

Records<PropInfo> MuseumRecord::Record::Goods(bool isPlunderOnly) const {
	Records<PropInfo> goods = isPlunderOnly ? Records<PropInfo>() : FixedGoods(star);
	MuseumResourceMachine::Combine(goods, MuseumResourceMachine::GoodsOf(plunderInfo));
	MuseumResourceMachine::Scale(goods, rewardMultiple);
	// Added after the scaling: with a rewardMultiple of 2 the fixed goods and the plunder double,
	// but not what the revenge won back.
	MuseumResourceMachine::Combine(goods, Regained(avengedPlunder, revengePara));
	return goods;
}

Records<PropInfo> MuseumRecord::Record::Regained(Plunder lost, int percent) {
	// The percentage is multiplied in before the conversion and divided out after it, so 7 minutes
	// at 30 percent enter GoodsOf as 210. A prop that comes out with Num 60 ends below 1 and is
	// removed.
	for (auto &[machine, minutes] : lost) minutes *= percent;
	Records<PropInfo> goods = MuseumResourceMachine::GoodsOf(lost);
	for (auto &prop : goods) prop->Num /= 100;
	std::erase_if(goods, [](auto &prop) { return prop->Num < 1; });
	return goods;
}

Records<PropInfo> MuseumRecord::TeamRecord::OwnGoods() const {
	// With a rewardPercent of 60, the one who led gets 60 percent of everything, and the one who
	// followed gets 40 percent of a sum without the fixed goods.
	Records<PropInfo> goods = Goods(type == Followed);
	MuseumResourceMachine::Scale(goods, MuseumResourceMachine::Share(OwnPercent()));
	return goods;
}

const CSV::museum_plunder_assessment *MuseumRecord::Assessment(int stars) {
	auto &rows = CSV::museum_plunder_assessment::ms_table;
	auto row = std::ranges::find(rows, stars, &CSV::museum_plunder_assessment::star);
	return row == rows.end() ? nullptr : &*row;
}

Records<PropInfo> MuseumRecord::FixedGoods(int stars) {
	Records<PropInfo> goods;
	auto *row = Assessment(stars);
	// Stars without a row count as 0 stars. If that row is missing too, the loop ends at once and
	// the list stays empty.
	if (!row) row = Assessment(0);
	for (int i = 0; row && i < row->reward_type().size(); i++)
		if (row->reward_type()[i] > 0)
			MuseumResourceMachine::Combine(
			    goods, {std::make_shared<PropInfo>(PropInfo{
			               .ID = row->reward_id()[i], .Type = row->reward_type()[i], .Num = row->reward_num()[i]})});
	return goods;
}

template<class T> static std::shared_ptr<T> AddTo(Records<T> &list, const Json &record) {
	auto added = std::make_shared<T>();
	if (!added->Init(record)) return {};
	return list.emplace_back(std::move(added));
}

/// Each record is a JSON text of its own. One that cannot be read is passed over.
template<class T> static void Read(const Json &records, Records<T> &to) {
	to.clear();
	for (const Json &text : records.Elements())
		if (auto record = Json::Parse(text.AsText()); !record || !AddTo(to, *record))
			Log::Warning("a record of the museum's fights cannot be read");
}

/// Notes about records that no longer exist are dropped.
template<class T> static void KeepKnown(std::vector<int64_t> &times, const Records<T> &records) {
	std::erase_if(times, [&](int64_t time) {
		return std::ranges::none_of(records, [=](auto &record) { return record->time == time; });
	});
}

void MuseumRecord::Init(const Json &records) {
	isInit = true;
	if (records["intrusionRecord"].IsArray()) Read(records["intrusionRecord"], intrusionRecordList);
	if (records["defenseRecord"].IsArray()) {
		Read(records["defenseRecord"], defenseRecordList);
		// Not for somebody else's records: revengeList is the player's own, and his notes would
		// find no match there and be erased.
		if (isMine) KeepKnown(Museum::Instance->revengeList, defenseRecordList);
	}
	if (records["teamRecord"].IsArray()) InitTeamRecord(records["teamRecord"]);
	// Renewed even when the answer lacked some lists, which then keep their old content.
	// InitTeamRecord alone does not renew it.
	time = Now();
}

void MuseumRecord::InitTeamRecord(const Json &records) {
	if (!records.IsArray()) return;
	Read(records, teamRecordList);
	if (isMine) KeepKnown(FileSaveData::Me->GSystem.receivedTeamRewardList, teamRecordList);
}

std::shared_ptr<MuseumRecord::Record> MuseumRecord::AddIntrusionRecord(const Json &record) {
	return AddTo(intrusionRecordList, record);
}

std::shared_ptr<MuseumRecord::TeamRecord> MuseumRecord::AddTeamRecord(const Json &record) {
	return AddTo(teamRecordList, record);
}

bool MuseumRecord::NeedUpdate() const { return isMine ? IsOlder(time, 15) : !isInit; }

}
