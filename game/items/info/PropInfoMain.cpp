/*
 * Fills the body of the item pop-up from a subject and the tables. Show picks one of five layouts,
 * hides the others and hands the chosen one to ShowText, ShowFighter, ShowPet or ShowGamePass. For
 * plain things TextOf joins one string out of the small static functions above it, several of
 * which answer with an empty string when they have nothing to tell, so their results can be
 * appended unasked. ShowAny makes a simpler choice for other screens, between a description and a
 * fighter's sheet. Nothing is remembered here between calls, so a caller refreshes the view by
 * calling again with the changed subject.
 */
#include "game/items/info/PropInfoMain.h"

#include "engine/base/Texts.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Countdown.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/IslandTime.h"
#include "game/app/text/Punctuation.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/engine/SkillGroupInfoPanel.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/info/AttribRows.h"
#include "game/items/info/ItemDetails.h"
#include "game/items/info/PropSubject.h"
#include "game/items/rewards/ItemTint.h"
#include "game/items/using/FunctionPropManager.h"
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"
#include "game/modes/forever_equipment/ForeverEquipment.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/pets/widgets/PetSkillBox.h"
#include "game/save/PlayerData.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/Hero.h"
#include "game/units/MonsterInfo.h"
#include "game/units/PetData.h"
#include "game/units/hero/WornTime.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/herds/HerdCapture.h"
#include "tables/addition_attribute_equipment_def.h"
#include "tables/armour_parts_def.h"
#include "tables/forever_equipment_attribute_def.h"
#include "tables/forever_equipment_def.h"
#include "tables/gamepass_def.h"
#include "tables/group_skill_set_def.h"
#include "tables/holiday_def.h"
#include "tables/item_type_def.h"
#include "tables/monster_def.h"
#include "tables/pet_catch_def.h"
#include "tables/pet_def.h"
#include "tables/role_attribute_def.h"
#include "tables/system_mall_authority_function_def.h"
#include "tables/time_limited_items_def.h"

#include <algorithm>

// Ends its own line, so whatever follows is appended without a further line break.
static const std::string Rule = "----------------------------\n";

static std::string Desc(std::string_view text) { return DescFormat::GetDesc(text); }
// Brings its own blank line in front, so callers put it straight behind a text. Around an empty
// string it would still add that blank line, which is why callers test for an empty effect first.
static std::string Note(const std::string &text) { return "\n\n" + InRed(text); }

// Descriptions

/// How long a torch still burns.
static std::string GetEquipTime(const PropSubject &subject) {
	// Any thing but a torch gives an empty line. The piece found is compared by ID once more, so a
	// piece of another kind doesn't pass for the torch.
	const PropInfo *piece = subject.id == WornTime::Torch ? subject.Piece() : nullptr;
	if (!piece || piece->ID != WornTime::Torch) return "";
	// A torch being worn is asked through WornTime::Of, one that is not through its stored total.
	// What is left of TorchBurnsFor is cut to whole seconds.
	double worn = subject.equipped ? WornTime::Of(*piece) : piece->WearTotalTime;
	return Word(3113) + IslandTime(int64_t(WornTime::TorchBurnsFor - worn));
}

// Lists the attributes in the order of their ids, then a rule, the description and, for a torch,
// its time.
static std::string EquipText(const PropSubject &subject) {
	std::string text;
	// An attribute with an id above 35 would not appear here, so this bound has to grow with the
	// table. Values of 0 or less, and ids without a row, are left out.
	for (int id = 1; id <= 35; id++) {
		float value = PropModule::GetEquipAttrib(subject.id, id);
		auto *attribute = value > 0 ? CSV::role_attribute_def::Find(id) : nullptr;
		if (attribute) text += Desc(attribute->attribute_name()) + "  " + InRed(AttributeGain(id, value)) + "\n";
	}
	return text + Rule + PropModule::GetPropDesc(subject.type, subject.id) + "\n" + GetEquipTime(subject);
}

// Gives null unless the subject is a right of function type 47, whose first parameter is then the
// id of the pass. Show takes null as the sign to choose another layout.
static const CSV::gamepass_def *GamePass(const PropSubject &subject) {
	if (subject.type != PropType::Right) return nullptr;
	auto *right = CSV::system_mall_authority_function_def::Find(subject.id);
	return right && right->function_type() == 47 ? CSV::gamepass_def::Find(Truncate(right->para1())) : nullptr;
}

static std::string FestivalText(const PropSubject &subject) {
	// Goes from the item to its festival. Without a row, without a holiday id or without that
	// holiday there is nothing to say.
	auto *item = CSV::time_limited_items_def::Find(subject.id);
	auto *festival = item && item->holiday_id() ? CSV::holiday_def::Find(item->holiday_id()) : nullptr;
	if (!festival) return "";
	enum { GoodFor = 2212, IsOver = 11600 };
	int days = ActivitiesModule::GetEndTime(festival->end_time());
	// The seconds until the present day ends, wanted when less than a whole day is left. On day
	// 20000 at second 1728050000 the day ends at 1728086400, so 36400 seconds remain.
	int64_t today = int64_t(TimeFormat::GetNowDay()) * 86400 + 86400 - int64_t(TimeFormat::GetNowSecondsTime());
	std::string left = days < 1 ? Countdown(today) : AsText(days) + Word(Words::DaysUnit);
	// It stays for the first day on which he plays after the festival.
	bool runs = ActivitiesModule::GetHappenHolidy() == festival->id();
	// The first sentence has a place for the time left, the second has none. Both are completed by
	// the name of the item this one stands for, taken from the target columns and not from the
	// subject.
	return Note((runs ? Format(Word(GoodFor), Trim(left)) : Word(IsOver)) +
	            PropModule::GetPropName(item->target_item_type(), item->target_item_id()));
}

/// What it catches and when, and where the player sets it.
static std::string SnareText(const CSV::pet_catch_def &snare) {
	enum : int { SetInScene = 12280, ClearFirstScene = 12281 };
	std::string text = Word(113) + Word(Words::Colon) + ItemDetails::EffectOf(PropType::Snare, snare.id());
	// A snare whose row has another value here gets no hint about the scene. Otherwise the wording
	// depends on whether the first scene has been passed.
	if (snare.is_display() == 1)
		text += "\n" + Word(WorldRecords::IsPassed(MapIds::FirstScene) ? SetInScene : ClearFirstScene);
	return Note(text);
}

static std::string QualityIs(const std::string &name) { return Word(3649) + Word(Words::Colon) + name; }

/// Its quality, and what it is worth before it has grown.
static std::string LastingGearText(const PropSubject &subject) {
	auto *row = CSV::forever_equipment_def::Find(subject.id);
	// The piece is made just to be asked for its quality and values. When there is no row or no
	// piece the text is empty, and ItemText is left with the line it wrote before.
	auto piece = row ? ForeverEquipment::CreatForeverEquip(subject.id, 0, 0, subject.star) : nullptr;
	if (!piece) return "";
	std::string text = QualityIs(ForeverEquipment::GetQualityName(piece->AddStar));
	// Every attribute follows the quality on the same line, led by a comma. Ids without a row are
	// skipped, and the value loses its fraction: 12.9 is shown as +12.
	for (int id : row->equipment_attribute_ids())
		if (auto *attribute = CSV::forever_equipment_attribute_def::Find(id))
			text += Punctuation::Comma() + Desc(attribute->name()) + " +" +
			        AsText(Truncate(ForeverEquipment::GetEquipAttrib(*piece, id)));
	return Note(text);
}

/// Its quality, its totem and its element.
static std::string ArcaneWeaponText(const CSV::addition_attribute_equipment_def &weapon) {
	// TotemOfWar has no number of its own and so becomes 3648. An entry put between the two would
	// shift it to another word.
	enum : int { TotemOfLife = 3647, TotemOfWar };
	using Entry::ArcaneWeaponManager;
	// May be empty. The comma is then left out along with it, or the line would end in one.
	std::string element = ArcaneWeaponManager::GetFivePhasesTypeName(weapon.wuxing());
	return Note(QualityIs(ArcaneWeaponManager::GetQualityName(weapon.grade())) + "\n" +
	            Word(weapon.type() == 1 ? TotemOfLife : TotemOfWar) +
	            (element.empty() ? "" : Punctuation::Comma() + element));
}

/// How long the last one of a meal or an aid still works.
static std::string LastOneText(const PropSubject &subject) {
	constexpr int StillWorks = 14860;
	// Types other than food and aid count as 0 and so give an empty string, which lets ItemText
	// append this to anything.
	double left = subject.type == PropType::Food  ? Hero::MealLeft(subject.id)
	              : subject.type == PropType::Aid ? FunctionPropManager::SecondsLeft(subject.id)
	                                              : 0;
	return left > 0 ? "\n\n" + Word(StillWorks) + Countdown(left) : "";
}

/// Where a thing comes from is the second line of its description. That is a place on the island, from which nothing
/// can be brought to the maps beyond the fog: there it would send the player the wrong way.
static std::string AboutThing(const PropSubject &subject) {
	std::string text = PropModule::GetPropDesc(subject.type, subject.id);
	bool hasSource =
	    subject.type == PropType::Material || subject.type == PropType::Food || subject.type == PropType::Medicine;
	// Cuts at the first line break: "Wood\nFrom trees" becomes "Wood". A text without a break
	// stays whole, because find then gives npos and substr takes everything.
	return hasSource && PlayerData::GetHero()->MoveState.OnSurvivalMap() ? text.substr(0, text.find('\n')) : text;
}

// The branches exclude one another and the first that fits wins, so their order matters. A thing
// with an effect gets that note and none of those further down, even if its type has a branch
// there.
static std::string ItemText(const PropSubject &subject) {
	constexpr int LastingGearFrom = 16841;
	std::string text = AboutThing(subject);
	// Has to come before the general question for an effect. SnareText asks for the effect itself
	// and adds the hint about the scene, which would be lost in the next branch.
	if (subject.type == PropType::Snare) {
		if (auto *snare = CSV::pet_catch_def::Find(subject.id)) text += SnareText(*snare);
	} else if (std::string effect = ItemDetails::EffectOf(subject.type, subject.id); !effect.empty()) {
		text += Note(Word(113) + Word(Words::Colon) + effect);
	} else if (subject.type == PropType::ForeverEquipment) {
		text += "\n" + Word(LastingGearFrom) + LastingGearText(subject);
	} else if (std::string inside = ItemDetails::InsideOf(subject.type, subject.id); !inside.empty()) {
		text += Note(inside);
	} else if (subject.type == PropType::ArcaneWeapon) {
		if (auto *weapon = CSV::addition_attribute_equipment_def::Find(subject.id)) text += ArcaneWeaponText(*weapon);
	} else if (subject.type == 3) { // for catching
		text += Note(Word(97) + Word(Words::Colon) + HerdCapture::PreyOf(subject.id));
	} else if (subject.type == PropType::FestivalItem) {
		text += FestivalText(subject);
	}
	// Stands outside the chain, so these types get this note on top of whatever the chain wrote.
	// It counts on their numbers lying side by side: a type numbered in between would get the note
	// too.
	if (subject.type >= PropType::GameTalent && subject.type <= PropType::GameHomeSkin)
		if (auto *kind = CSV::item_type_def::Find(subject.type)) text += Note(Desc(kind->type_tips3()) + Word(2255));
	return text + LastOneText(subject);
}

// An armour part without a row falls back to ItemText, like any other thing.
static std::string TextOf(const PropSubject &subject) {
	if (subject.type == PropType::Equipment) return EquipText(subject);
	auto *part = subject.type == PropType::ArmourPart ? CSV::armour_parts_def::Find(subject.id) : nullptr;
	return part ? ArmorModule::GetPartDesc(*part) + "\n" + Rule + Desc(part->desc()) : ItemText(subject);
}

/// Some of it may be a clock.
void PropInfoMain::ShowText(NodeRef list, const PropSubject &subject) {
	// The subject is captured by value, because the function is handed over and may be called
	// after this one has returned.
	Uncovered::Keep(list->Find<Text>("Text"), [subject] { return TextOf(subject); });
}

// Game passes

static void ShowGamePass(NodeRef form, const CSV::gamepass_def &pass, const std::function<void(int, int, int)> &open) {
	NodeRef list = form->At("Scroll View/Viewport/Content"), rewards = list->At("Reward");
	list->Find<Text>("Text")->text = Desc(pass.desc()) + Note(Desc(pass.continue_desc()));
	list->Find<Text>("Title")->text = Word(Words::RewardsInside);
	// The tiles of an earlier call go first, or the new ones would be laid over them. The pattern
	// they are cloned from lies outside this node and stays.
	DeleteNoUsePanel::DeleteChild(rewards, "");
	constexpr int Columns = 4, Height = 69;
	// Type and id stand in two parallel columns. The shorter one sets the count, so an unfinished
	// pair is not read.
	int count = std::min(pass.pay_preview_items_type().size(), pass.pay_preview_items_id().size());
	// Rounds up to whole rows: 5 things give (5 + 3) / 4 = 2 rows and a height of 138, 4 things
	// give 1 row and 69.
	int height = (count + Columns - 1) / Columns * Height;
	rewards->SetSize({370, float(height)});
	for (int i = 0; i < count; i++) {
		int type = pass.pay_preview_items_type()[i], id = pass.pay_preview_items_id()[i];
		NodeRef item = PanelUtil::CloneObj(form->At("Item"), rewards);
		item->name = AsText(i);
		// Columns stand at -120, -40, 40 and 120, and each row lies 69 below the last, counted
		// from the middle. With 6 things the height is 138, so number 5 is at x = -120 + 1 * 80 =
		// -40 and y = 69 - 32 - 69 = -32.
		item->SetLocalPos({float(-120 + i % Columns * 80), float(height / 2 - 32 - i / Columns * Height), 0});
		auto icon = item->Find<Image>("Image");
		icon->sprite = LoadSprite::GetMaterialSprite(type, id, -1);
		icon->color = ItemTint(type, id);
		// Everything is captured by value, since the tap comes long after the loop. The number is
		// asked for at the tap and not now.
		item->Find<Button>("")->click.Add(
		    [open, type, id] { open(type, id, TaskbarModule::GetGamePassRewardNum(type, id)); });
	}
}

// Whoever can fight

void PropInfoMain::ShowFighter(NodeRef list, const PropSubject &subject) {
	AttribRows rows{[&](int id) { return subject.GetAttribNum(id); }, !subject.monster};
	ShowSectionTitle(list->At("Normal"), 66);
	ShowSectionTitle(list->At("Top"), 67);
	rows.Show(list->At("Normal"), {4, 9, 5, 10, 6, 11, 7, 12, 8, 13});
	rows.ShowAdvanced(list->At("Top"));
	auto normal = list->Find<Text>("Normal/11"), home = list->Find<Text>("Home/2"), desc = list->Find<Text>("Desc");
	list->Find<Text>("Home/1")->text = rows.Line(1);
	// A monster has fewer lines. Attribute 14 moves from "Normal/11" to "Home/2", where others
	// show their way of attack, and the return leaves "Home/3" and "Home/4" untouched. Its text
	// comes from its own table, since its subject need not have an item type.
	if (subject.monster) {
		auto *monster = CSV::monster_def::Find(subject.monster->ID);
		normal->text = "";
		home->text = rows.Line(14);
		desc->text = monster ? Desc(monster->monster_explain()) : "";
		return;
	}
	normal->text = rows.Line(14);
	home->text = Word(Words::WayOfAttack) + Word(Words::Colon) + subject.GetAttType();
	list->Find<Text>("Home/3")->text = rows.Line(35);
	list->Find<Text>("Home/4")->text = rows.Line(34);
	std::string effect = ItemDetails::EffectOf(subject.type, subject.id);
	desc->text = PropModule::GetPropDesc(subject.type, subject.id) +
	             (effect.empty() ? "" : Note(Word(113) + Word(Words::Colon) + effect));
}

static void ShowPetSkills(NodeRef box, const PropSubject &subject, const CSV::pet_def &species) {
	auto *set = CSV::group_skill_set_def::Find(species.group_skill_set());
	// Species of type 2 are described by their behaviour, all others by their skill set. The set
	// may be null for the former, so below it is read just where isGuard is false and has proves
	// that it exists.
	bool isGuard = species.type() == 2, has = isGuard ? species.pet_ai_type() != 0 : set != nullptr;
	for (const char *part : {"InfoBtn", "SkillIcon", "SkillName", "Desc"}) box->At(part)->Show(has);
	auto none = box->Find<Text>("NullSkillInfo");
	none->node->Show(!has);
	none->text = Word(2417);
	if (has) {
		auto icon = box->Find<Image>("SkillIcon");
		icon->sprite =
		    isGuard ? LoadSprite::GetPetAIIcon(species.pet_ai_type()) : LoadSprite::GetNewFightSkillPic(set->res_id());
		box->Find<Text>("SkillName")->text = isGuard ? PetData::GetAIDesc(species.pet_ai_type()) : Desc(set->name());
		box->Find<Text>("Desc")->text = isGuard ? Desc(species.pet_ai_desc()) : Desc(set->desc());
	}
	auto &click = box->Find<Button>("InfoBtn")->click;
	// The same box is filled again for the next pet. Without this a tap would also run the
	// handlers of those shown before.
	click.Clear();
	// Holds a share in the pet, so it lives at least as long as this handler does.
	click.Add([pet = subject.pet] {
		if (auto panel = Open<SkillGroupInfoPanel>()) panel->Init(pet, 0);
	});
}

static void ShowPet(NodeRef list, const PropSubject &subject) {
	auto *species = CSV::pet_def::Find(subject.id);
	// Without a pet the layout would stay as it was, so whoever calls Show has to create one
	// first, as PropInfoPanel does.
	if (!species || !subject.pet) return;
	Pet &pet = *subject.pet;
	AttribRows rows{[&](int id) { return subject.GetAttribNum(id); }};
	ShowSectionTitle(list->At("Normal"), 66);
	ShowSectionTitle(list->At("Top"), 67);
	list->Find<Text>("Normal/11")->text = rows.Line(4);
	rows.Show(list->At("Normal"), {5, 6, 7, 8});
	rows.ShowAdvanced(list->At("Top"));

	// What the pet's duty adds is counted in here, so this line can be higher than the pet's own
	// defence.
	float defence = PetData::GetPetDefend(pet, true) + PetDuty::BonusOf(pet).defence;
	// A negative range is shown as a word, while 0 is shown as a number.
	int range = PetData::GetPetPatrolRange(pet);
	// Each pair names a text node below "Home", so the order of the pairs is free, but the names
	// must match the layout.
	const std::pair<const char *, std::string> home[] = {
	    {"1", rows.Line(1)},
	    {"2", Word(1410) + AsText(defence)},
	    {"3", rows.Line(14)},
	    {"4", Word(Words::WayOfAttack) + Word(Words::Colon) + subject.GetAttType()},
	    {"5", Word(2438) + Word(Words::Colon) + AsText(subject.GetAttribNum(35))},
	    {"6", rows.Line(34)},
	    {"-1", Word(1736) + PetData::GetAIDesc(species->pet_ai_type())},
	    {"0", Word(1737) + (range < 0 ? Word(1816) : AsText(range))},
	};
	for (auto &[name, text] : home) list->At("Home")->Find<Text>(name)->text = text;
	list->Find<Text>("Desc")->text = PropModule::GetPropDesc(subject.type, subject.id);
	ShowPetSkills(list->At("SkillInfo"), subject, *species);
}

void PropInfoMain::ShowAny(NodeRef sheet, int type, int id) {
	constexpr int LastFightingBuilding = 303;
	PropSubject item{.type = type, .id = id};
	if (type == PropType::Pet) item.pet = PetData::CreatPet(id);
	// A pet that could not be created doesn't count as a fighter and gets the plain description
	// instead.
	bool fights = item.pet || (type >= PropType::FirstBuilding && type <= LastFightingBuilding);
	sheet->At("Description")->Show(!fights);
	sheet->At("Sheet")->Show(fights);
	if (!fights) return ShowText(sheet->At("Description/Viewport/Content"), item);
	NodeRef content = sheet->At("Sheet/Viewport/Content");
	ShowFighter(content, item);
	content->At("Skill")->Show(item.pet != nullptr);
	if (item.pet) content->Find<PetSkillBox>("Skill")->Show(item.pet, false);
}

void PropInfoMain::Show(NodeRef panel, const PropSubject &subject, std::function<void(int, int, int)> open) {
	// The numbers are the names of the nodes below "Main", "1" to "5". PropInfoPanel finds a
	// button by the path "Main/4", so Companion has to stay 4.
	enum Form { Plain = 1, Fighter, Beast, Companion, Pass };
	auto *pass = GamePass(subject);
	// The same limit as LastFightingBuilding in ShowAny; the two have to change together.
	bool isBuilding = subject.type >= PropType::FirstBuilding && subject.type <= 303;
	// The first match wins. The monster is asked for first because its subject may carry no type
	// that would lead to a layout.
	Form form = subject.monster                                ? Beast
	            : pass                                         ? Pass
	            : subject.type == PropType::Pet                ? Companion
	            : isBuilding || subject.type == PropType::Role ? Fighter
	                                                           : Plain;
	for (int other = Plain; other <= Pass; other++) panel->At("Main")->At(AsText(other))->Show(other == form);
	NodeRef shown = panel->At("Main")->At(AsText(int(form)));
	// Gets the whole form and not its list, because the pattern for the tiles lies beside the
	// scroll view.
	if (form == Pass) return ShowGamePass(shown, *pass, open);
	NodeRef list = shown->At("Scroll View/Viewport/Content");
	if (form == Plain) ShowText(list, subject);
	if (form == Companion) ShowPet(list, subject);
	if (form == Fighter || form == Beast) ShowFighter(list, subject);
}
