/*
 * Turns the course of a fight into its document and back. Writing puts the fight data under a key
 * of its own and the saved members beside it. Reading tries everything on copies first: the
 * members go into a copy of this object, UnitCheck looks up the units they name, and a twin of the
 * fight data takes a trial load. Only when none of these has thrown are the real objects changed.
 * fightData must be set before any of this, since lookups and loading go through it.
 */
#include "game/fight/engine/records/FightProgress.h"

#include "engine/base/Json.h"
#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "game/fight/engine/NewFightUnitCode.h"

void SavedAs<OrderEntry>::Write(const OrderEntry &value, JsonWriter &to) {
	const int numbers[] = {value.UnitType, value.Column, value.Index, value.Speed, value.Strike};
	std::string text;
	// Only as many fields as were read are written, so "2_1_0" comes back as it was and does not
	// grow to five. The order of the numbers must match the one in Read.
	for (int i = 0; i < value.Fields; i++) text += (i > 0 ? "_" : "") + AsText(numbers[i]);
	to.Value(text);
}

void SavedAs<OrderEntry>::Read(OrderEntry &value, const Json &from) {
	constexpr size_t NamingTheUnit = 3;
	// Resets the entry, so that fields absent from a short text get their defaults, such as a
	// strike of 100.
	value = {};
	int *numbers[] = {&value.UnitType, &value.Column, &value.Index, &value.Speed, &value.Strike};
	auto fields = Split(from.Text(), "_");
	if (fields.size() < NamingTheUnit) throw SaveError(": an order entry names type, column and index");
	// Fields after the fifth are ignored.
	value.Fields = int(std::min(fields.size(), std::size(numbers)));
	for (int i = 0; i < value.Fields; i++) SavedAs<int>::Read(*numbers[i], Json(fields[i]));
}

FightUnit *FightProgress::GetUnitInfo(const OrderEntry &entry) const { return entry.UnitIn(*fightData); }

FightUnit *FightProgress::GetUnitInfoByCode(int Code) const { return NewFightUnitCode::GetUnit(*fightData, Code); }

std::string FightProgress::FightProcessToText() const {
	JsonWriter to;
	to.BeginObject();
	to.Key("fightData");
	fightData->SaveFightData(to);
	SavedMembers().Write(this, to);
	to.EndObject();
	return std::move(to.text);
}

Json FightProgress::FightProcessToJson() const { return Json::Parse(FightProcessToText()).value(); }

namespace {

/// Throws a SaveError at the first unit code or order entry of a fight that names nobody.
class UnitCheck {
public:
	explicit UnitCheck(const FightProgress &fight) : fight(fight) {}

	void Run() const {
		for (const auto &[round, records] : fight.RoundFightProgressDic)
			for (const auto &record : records) Record(*record);
		for (auto *rounds : {&fight.OrderDic, &fight.NoViewDic})
			for (const auto &[round, entries] : *rounds)
				for (const OrderEntry &entry : entries)
					if (!fight.GetUnitInfo(entry))
						throw SaveError(Format("the order of round {0} names no unit", round));
		for (auto *rounds : {&fight.CannotAttDic, &fight.CannotUseSkillDic})
			for (const auto &[round, codes] : *rounds)
				for (int code : codes) Code(code);
	}

private:
	void Code(int code) const {
		if (!fight.GetUnitInfoByCode(code)) throw SaveError(Format("{0} names no unit", code));
	}
	void CodeOrNone(int code) const {
		// In these places 0 stands for nobody; Code would refuse it.
		if (code != 0) Code(code);
	}
	template<class Map> void Keys(const Map &byCode) const {
		for (const auto &entry : byCode) Code(entry.first);
	}

	void Record(const FightRecord &record) const {
		CodeOrNone(record.AttCode);
		for (const auto &[effect, aims] : record.skillEffectsRecords) {
			for (const SkillEffectsRecord &aim : aims) {
				CodeOrNone(aim.AttUnitCode);
				CodeOrNone(aim.DefendUnitCode);
				for (int code : aim.PointToUnitCode) Code(code);
			}
		}
		for (const auto &[key, hits] : record.DefendCode)
			for (const UnitFightRecord &hit : hits) Code(hit.UnitCode);
		// Maps are grouped by type, because a braced list in a loop needs elements of one type.
		for (auto *texts : {&record.UnitTriggerBuffDic, &record.UnitTriggerTalisman}) Keys(*texts);
		for (auto *buffs : {&record.StarBuff, &record.EndBuff}) Keys(*buffs);
		for (auto *hp : {&record.ReLiveSelfDic, &record.BeReLiveDic, &record.UnitHpDic}) Keys(*hp);
	}

	const FightProgress &fight;
};

/// A copy with units of its own.
NewFightData Twin(const NewFightData &data) {
	NewFightData twin = data;
	// The copied sides would otherwise still share their units with the original, and the trial
	// load would change them.
	for (bool players : {true, false}) SavedAs<FightSide>::Detach(twin.Side(players));
	return twin;
}

} // namespace

bool FightProgress::AnalyzeFightProcessJson(const Json &json) {
	// The copy points to the same fight data, so UnitCheck looks for the units in the sides as
	// they stand before loading.
	FightProgress read = *this;
	try {
		if (!json.IsObject()) throw SaveError("it is no object");
		ReadSaved(read, json);
		UnitCheck(read).Run();
		// Screens hold the units themselves, so these are filled only when their twins have taken it all.
		Twin(*fightData).Load(json["fightData"]);
	} catch (const SaveError &error) {
		ReportError(Format("A fight document cannot be read: {0}", error.what()));
		return false;
	}
	// Loads the same part a second time, now into the real units. This stands outside the try
	// block and relies on the trial having succeeded.
	fightData->Load(json["fightData"]);
	*this = std::move(read);
	return true;
}
