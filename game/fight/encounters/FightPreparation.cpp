/*
 * Fills the screen before a fight with the monster, the hero's skill cards and the number of
 * fights, and leaves the fight itself to the derived screen's OnClickFight. Created wires the
 * buttons once; Show then takes a monster, stores it as MInfo and draws the rest from it. The card
 * list and the detail of a single card share ClickSkillCardID: tapping a usable card sets it, and
 * the choose button toggles whatever it names. Both views print the carried count, so a change of
 * cards has to redraw both.
 */
#include "game/fight/encounters/FightPreparation.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/encounters/popups/MonsterInfoPanel.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/fight/encounters/rules/SkillCards.h"
#include "game/fight/encounters/rules/SkillModule.h"
#include "game/fight/encounters/views/SkillList.h"
#include "game/home/AttributeNames.h"
#include "game/items/costs/Costs.h"
#include "game/items/sheet/PlayerInfoPanel.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/save/PlayerData.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/delivery/RightOffer.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/CountControl.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/MonsterInfo.h"
#include "game/world/places/doors/DoorRiddles.h"
#include "tables/skill_card_def.h"

#include <algorithm>
#include <iterator>

namespace {

enum PreparationText : int {
	RaisePotential = 742,
	YourSkills = 800,
	Carried = 801,
	HowToLearn = 802,
	AtMost = 804,
	Learnt = 811,
	NotLearnt = 812,
	LearnItFirst = 813,
	NoRoomForMore = 12241,
	LearntLater = 14720, ///< while nothing leads to where cards are learnt
	TapToCarry = 17862,
};

constexpr int CardSlotOffer = 1258;

/// A fight can take nearly half of it: with less he may well fall.
std::string HealthLine() {
	double health = PlayerData::GetHero()->Hp, highest = Hero::GetHeroAttrib(Attributes::Hp, true);
	std::string line = AttributeLine(Attributes::Hp, Format("{0}/{1}", Truncate(health), Truncate(highest)));
	// Strictly below half turns red: with a highest of 100, 49.9 is red and 50 is not. The numbers
	// themselves are truncated for the line, so 49.9 reads as 49/100.
	return health < highest / 2 ? InRed(line) : line;
}

std::string CardCount() { return Format("{0}{1}/{2}", Word(Carried), SkillCards::Carried(), SkillCards::Limit()); }

} // namespace

void FightPreparation::Created() {
	for (const char *button : {"Ret", "False"}) OnClick(button, [this] { OnClose(); });
	OnClick("Fight", [this] { OnClickFight(); });
	OnClick("MonsterInfo/MonsterInfoBtn", [this] {
		if (auto sheet = Open<MonsterInfoPanel>()) sheet->Init(MInfo);
	});
	OnClick("Bag", [] {
		if (auto sheet = Open<PlayerInfoPanel>()) sheet->Init(PlayerInfoPanel::Bag);
	});
	OnClick("SkillInfo/Button", [this] { At("SkillInfo")->Show(false); });
	OnClick("SkillInfo/Choose/Click", [this] {
		bool isFull = float(SkillCards::Carried()) >= SkillCards::Limit();
		// A full set only refuses a card that would be added; with 3 of 3 carried, a carried card
		// still gets through to Toggle.
		if (isFull && !SkillCards::IsCarried(ClickSkillCardID)) return Toast(NoRoomForMore);
		SkillCards::Toggle(ClickSkillCardID);
		ShowCards();
		ShowCard(ClickSkillCardID);
	});
	OnClick("TraitRaise", [this] { OnClickTraitRaiseBtn(); });
	// A delivery may change how many cards fit, since the TraitRaise button offers a card slot,
	// and so the count and the list are drawn again.
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { ShowCards(); });
}

bool FightPreparation::Show(std::shared_ptr<MonsterInfo> monster, FightType fightType) {
	auto kind = monster ? MonsterKind::Of(*monster) : std::nullopt;
	if (!kind) return OnClose(), false;
	// The kind is looked up before the pointer is moved away; from here on MInfo holds the
	// monster, and ShowMonster reads its level from there.
	MInfo = std::move(monster);
	ThisFightType = fightType;
	HandyManModule::SetMonsterAddon(fightType, MInfo->ID);
	ShowMonster(*kind);
	ShowCards();
	if (Screen::AnyOpen(&Screen::hidesHealth)) Uncovered::Keep(Find<Text>("Health"), HealthLine);
	return true;
}

/// It goes into the fight with those of its skills that are in effect now.
void FightPreparation::ShowMonster(const MonsterKind &kind) {
	Find<Image>("MonsterInfo/Icon")->sprite = kind.Portrait();
	std::string level = MonsterKind::LevelLine(MInfo->Lv);
	SetText("MonsterInfo/Name", kind.name + (level.empty() ? "" : "  " + level));
	SetText("MonsterInfo/Desc", kind.description);
	std::ranges::copy_if(kind.skills, std::back_inserter(MInfo->SkillList), SkillModule::IsSkillSetUp);
}

void FightPreparation::SetMonsterMaxNum(int most) {
	SetText("AutomaticFight/Num", Word(AtMost) + AsText(most));
	Find<CountControl>("AutomaticFight/ChooseNum")->SetRange(1, most);
}

int FightPreparation::AutomaticFightNum() const {
	return Find<CountControl>("AutomaticFight/ChooseNum")->CountInRange();
}

void FightPreparation::FightHasBegun() {
	OnClose();
	LoadPanel::ClosePanel("MonsterCryptPanel");
}

void FightPreparation::ShowCards() {
	SetText("HeroSkill/Title", Word(YourSkills));
	SetText("HeroSkill/Info", Word(TapToCarry) + "  " + InRed(CardCount()));
	std::vector<SkillList::Entry> cards;
	for (int card : SkillCards::All()) {
		auto *row = CSV::skill_card_def::Get(card);
		bool isUsable = SkillCards::IsUsable(card);
		cards.push_back({card, LoadSprite::GetSkillCard(row->res_id()), DescFormat::GetDesc(row->name()),
		                 Word(isUsable ? Learnt : NotLearnt), isUsable});
	}
	// With no cards at all this is true as well, and the hint stays empty.
	bool knowsAll = std::ranges::all_of(cards, &SkillList::Entry::counts);
	SetText("HeroSkill/Hint", knowsAll ? "" : Word(DoorRiddles::CodeDoorIsInReach() ? HowToLearn : LearntLater));

	// A tap on an unlearnt card never reaches ShowCard, so it cannot make ClickSkillCardID name a
	// card that the hero has yet to learn.
	auto onTap = [this](int card) { SkillCards::IsUsable(card) ? ShowCard(card) : Toast(LearnItFirst); };
	for (NodeRef item : Find<SkillList>("HeroSkill")->Show(cards, At("HeroSkillItem"), onTap)) {
		// Each item's name is read as its card's number, so renaming the items of the list would
		// break the marks for carried cards.
		bool isCarried = SkillCards::IsCarried(ToInt(item->name));
		item->At("Image")->Show(isCarried);
		item->At("Icon")->scale = isCarried ? Vec3(1, 1, 1) : Vec3(0.8f, 0.8f, 0.8f);
	}
}

void FightPreparation::ShowCard(int card) {
	// Remembered for the choose button, whose handler gets no card of its own.
	ClickSkillCardID = card;
	auto *row = CSV::skill_card_def::Get(card);
	SkillList::OpenDetail(node, LoadSprite::GetSkillCard(row->res_id()), SkillCards::Description(*row));
	At("SkillInfo/Choose")->Show(true);
	SetText("SkillInfo/Choose/Num", CardCount());
	SetText("SkillInfo/Choose/Use", Word(Carried));
	At("SkillInfo/Choose/Click/Image")->Show(SkillCards::IsCarried(card));
}

void FightPreparation::OnClickTraitRaiseBtn() {
	Find<RightOffer>("TraitRaiseUI")->Offer(RaisePotential, CardSlotOffer);
}
