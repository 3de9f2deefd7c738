/*
 * Builds mails from the service's JSON or from rows of the local table, and works out when they
 * end and how they are shown. Either way an item passes through CheckData before Enclose splits it
 * into pieces, so what lies in propInfo is already within its bounds. End is the one source of a
 * mail's last moment: both the expiry test and the displayed time rest on it. Times are counted in
 * seconds.
 */
#include "game/net/mail/Mail.h"

#include "engine/base/DateTime.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/text/Countdown.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/PropType.h"
#include "game/save/TimeSystem.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "tables/local_mail.h"
#include "tables/pet_def.h"

namespace MailSystem {

namespace {

enum { NoEnd = 2865, SystemMail = 2867, GoodFor = 2873 };
constexpr int MostPieces = 1000; ///< of one item with a level; more would be no gift but a flood

/// Midnight of [year, month, day]. Nothing for too few numbers or an early year, which stand for no date.
std::optional<int64_t> DateValue(CSV::Ints date) {
	constexpr int FirstYear = 2023, LastYear = 2099;
	if (date.size() < 3 || date[0] < FirstYear) return {};
	int year = std::min(date[0], LastYear), month = std::clamp(date[1], 1, 12);
	// The day is bounded by the length of its own month, leap years included: [2024, 2, 31]
	// becomes 29 February 2024, and [2150, 13, 0] becomes 1 December 2099.
	auto days = unsigned((std::chrono::year(year) / month / std::chrono::last).day());
	return DateTime{year, month, std::clamp(date[2], 1, int(days))}.Seconds();
}

// Past the end of a list the value is 0, so Of can read columns that are shorter than prop_type.
int At(CSV::Ints list, int index) { return index < list.size() ? list[index] : 0; }
int64_t Now() { return int64_t(TimeFormat::GetNowSecondsTime()); }

} // namespace

bool MailProp::HasLevel() const {
	return type == PropType::Pet || type == PropType::Artifact || type == PropType::ForeverEquipment;
}

MailProp &MailProp::CheckData() {
	constexpr int MostStars = 5, LevelsOfAdvance = 10, TopEquipmentLevel = 50, TopPetLevel = 180;
	if (!HasLevel()) lv = 0;
	if (type != PropType::Artifact && type != PropType::ForeverEquipment) advance = 0;
	// The star must be settled before advance, which it bounds below; advance in turn bounds lv.
	star = type == PropType::ForeverEquipment ? std::clamp(star, 0, MostStars) : 0;
	awake = type == PropType::Pet ? std::clamp(awake, 0, MostStars) : 0;
	auto *pet = type == PropType::Pet ? CSV::pet_def::Get(id) : nullptr;
	// An unknown species and a growth that is not positive both end up as 0.
	grow = pet && grow > 0 ? std::min(grow, float(pet->grow_limit())) : 0;
	if (type == PropType::Pet) lv = std::clamp(lv, 0, TopPetLevel);
	if (type == PropType::ForeverEquipment) {
		advance = std::clamp(advance, 0, star);
		// Each advance opens ten levels, and its lower bound is a minimum too. Star 3, advance 4,
		// lv 45 becomes advance 3, whose range is 30 to 40, so lv 40. At advance 5 both bounds are
		// 50; a higher advance would put the lower bound above the upper one, which std::clamp
		// does not allow.
		lv = std::clamp(lv, advance * LevelsOfAdvance, std::min((advance + 1) * LevelsOfAdvance, TopEquipmentLevel));
	}
	return *this;
}

std::shared_ptr<Pet> MailProp::MakePet() const {
	auto pet = PetData::CreatPet(id);
	if (!pet) return nullptr;
	pet->StarStrengthenLV = lv;
	pet->awakenLv = awake;
	pet->StarGrowVauleString = AsText(grow);
	pet->BreakthroughTimes = PetData::GetPetBreakthroughTimesBuyLv(lv);
	return pet;
}

std::optional<MailProp> MailProp::Read(const Json &item) {
	auto type = ReadInt(item["type"].AsText()), id = ReadInt(item["id"].AsText()),
	     count = ReadInt(item["count"].AsText());
	// What counts is whether a number could be read, not its value: a 0 passes here.
	if (!type || !id || !count) return {};
	return MailProp{*type,
	                *id,
	                *count,
	                item["lv"].Int(),
	                item["awake"].Int(),
	                item["grow"].Float(),
	                item["advance"].Int(),
	                item["star"].Int()}
	    .CheckData();
}

Json MailProp::ToJsonObject() const {
	Json item = Json::Object().Set("type", type).Set("id", id).Set("count", count);
	if (type == PropType::ForeverEquipment) item.Set("advance", advance).Set("lv", lv).Set("star", star);
	if (type == PropType::Artifact) item.Set("advance", advance).Set("lv", lv);
	if (type == PropType::Pet) item.Set("lv", lv).Set("awake", awake).Set("grow", grow);
	return item;
}

void Mail::Enclose(MailProp prop) {
	// The exchange sets count to 1 before the copies are made. A pet with count 3 becomes three
	// entries of count 1, and a count of 0 or less leaves no entry. An item without a level stays
	// one entry that keeps its count.
	int pieces = prop.HasLevel() ? std::clamp(std::exchange(prop.count, 1), 0, MostPieces) : 1;
	propInfo.insert(propInfo.end(), size_t(pieces), prop);
}

std::optional<Mail> Mail::Read(const Json &given) {
	auto id = ReadInt(given["id"].AsText());
	auto date = ReadInt64(given["date"].AsText());
	// The items come as a text that itself holds JSON. If it does not parse, the null put in its
	// place fails the array test below; an empty array passes and makes a mail without items.
	Json items = Json::Parse(given["propInfo"].AsText()).value_or(Json());
	if (!id || !date || !given.Has("desc") || !items.IsArray()) return {};
	// The service's date is in milliseconds, while End adds seconds to it.
	Mail mail{*id, OfServer, given["desc"].AsText(), *date / 1000 + TimeSystem::ZoneAhead};
	for (const Json &item : items.Elements()) {
		auto prop = MailProp::Read(item);
		// One unreadable item rejects the whole mail, so that it is never received with a part
		// missing.
		if (!prop) return {};
		mail.Enclose(*prop);
	}
	return mail;
}

Mail Mail::Of(const CSV::local_mail &row) {
	Mail mail{row.id(), Local, std::string(row.desc())};
	for (int i = 0; i < row.prop_type().size(); i++)
		mail.Enclose(MailProp{row.prop_type()[i], At(row.prop_id(), i), At(row.prop_num(), i), At(row.lv(), i),
		                      At(row.awake(), i), float(At(row.grow(), i)), At(row.advance(), i), At(row.star(), i)}
		                 .CheckData());
	return mail;
}

bool Mail::IsDue(const CSV::local_mail &row) {
	// A missing start counts as long past and a missing end as never. Both bounds are inclusive,
	// and each is the midnight at which its day begins.
	return DateValue(row.start_time()).value_or(0) <= Now() && Now() <= DateValue(row.end_time()).value_or(INT64_MAX);
}

std::optional<int64_t> Mail::End() const {
	// 1296000 seconds are 15 days.
	if (mailType == OfServer) return date + SystemMailTuration;
	auto *row = CSV::local_mail::ms_table.Find(mailID);
	return row ? DateValue(row->end_time()) : std::nullopt;
}

/// What the service has handed over is his.
bool Mail::IsExpiration() const {
	// A mail is over once less than one second is left: with the end at 1000 it still stands at
	// 999.0 and is gone at 999.5. Without an end it does not expire.
	return !isConfirmed && End() && double(*End()) - TimeFormat::GetNowSecondsTime() < 1;
}

std::string Mail::GetMailName() const {
	auto *row = mailType == Local ? CSV::local_mail::ms_table.Find(mailID) : nullptr;
	return row ? DescFormat::GetDesc(row->name()) + InRed(" (" + Word(SystemMail) + ")") : InRed(Word(SystemMail));
}

std::string Mail::GetExpirationTime() const {
	constexpr int Units = TimeUnit::Day | TimeUnit::Hour | TimeUnit::Minute;
	return Word(GoodFor) + Word(Words::Colon) +
	       (End() ? TimeFormat::GetTimeFormat_3(WholeMinutes(double(*End() - Now())), Units, "", 2, false)
	              : Word(NoEnd));
}

} // namespace MailSystem
