#include "game/fight/encounters/SkillSetPanel.h"

#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/encounters/FightEventPanel.h"
#include "game/fight/encounters/popups/MonsterInfoPanel.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/fight/encounters/rules/SkillCards.h"
#include "game/fight/encounters/views/SkillList.h"
#include "game/items/costs/Costs.h"
#include "game/items/sheet/PlayerInfoPanel.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/shop/adverts/Aids.h"
#include "game/shop/delivery/RightOffer.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/CountControl.h"
#include "game/units/MonsterInfo.h"
#include "game/units/PetData.h"
#include "game/units/RaceInfo.h"
#include "tables/instance_event_def.h"
#include "tables/skill_card_def.h"

COMPONENT_NAME(SkillSetPanel)
static const Screen::Of<SkillSetPanel> screen({.world = Screen::Still, .isFight = true});

namespace {

enum PreparationText : int {
	RaisePotential = 742,
	TapACard = 797,
	YourSkills = 800,
	Carried = 801,
	HowToLearn = 802,
	AtMost = 804,
	Ready = 811,
	NotLearnt = 812,
	LearnItFirst = 813,
};

constexpr int CardSlotOffer = 1258, CardSlotShelf = 2;

std::string CardCount() { return Format("{0}{1}/{2}", Word(Carried), SkillCards::Carried(), SkillCards::Limit()); }

} // namespace

void SkillSetPanel::Created() {
	for (const char *button : {"Ret", "False"}) OnClick(button, &SkillSetPanel::OnClose);
	OnClick("Fight", &SkillSetPanel::OnClickFight);
	OnClick("MonsterInfo/MonsterInfoBtn", [this] {
		if (auto sheet = Open<MonsterInfoPanel>()) sheet->Init(MInfo);
	});
	OnClick("Bag", [] {
		constexpr int BagPage = 2;
		if (auto sheet = Open<PlayerInfoPanel>()) sheet->Init(BagPage);
	});
	OnClick("SkillInfo/Button", [this] { At("SkillInfo")->Show(false); });
	OnClick("SkillInfo/Choose/Click", [this] {
		SkillCards::Toggle(ClickSkillCardID);
		ShowCards();
		ShowCard(ClickSkillCardID);
	});

	OnClick("TraitRaise", &SkillSetPanel::OnClickTraitRaiseBtn);
	for (auto *end : {&*Aids::given, &*Aids::declined})
		end->Add(*this, [this](AdvertisementType help) {
			if (help == AdvertisementType::伙伴饱食) AutomaticFeedCallBack();
		});
}

void SkillSetPanel::Init(std::shared_ptr<MonsterInfo> monster, int EventID, bool IsCryptMonster, bool IsRescoureMonster,
                         FightType fightType) {
	auto kind = monster ? MonsterKind::Of(*monster) : std::nullopt;
	if (!kind) return OnClose();
	MInfo = std::move(monster);
	ThisEventID = EventID;
	MonsterIsCryptMonster = IsCryptMonster;
	MonsterIsRescoure = IsRescoureMonster;
	ThisFightType = fightType;
	HandyManModule::SetMonsterAddon(fightType, MInfo->ID);

	ShowMonster(*kind);
	ShowCards();
	RaceModelInfo *team =
	    EventKind::IsOfHerd(CSV::instance_event_def::Find(EventID)) ? Encounter::TeamOf(*MInfo) : nullptr;
	int MonsterMaxNum = team ? std::max(team->Num, 1) : 1;
	SetText("AutomaticFight/Num", Word(AtMost) + AsText(MonsterMaxNum));
	Find<CountControl>("AutomaticFight/ChooseNum")->SetRange(1, MonsterMaxNum);
}

/// It goes into the fight with those of its skills that are in effect now.
void SkillSetPanel::ShowMonster(const MonsterKind &kind) {
	auto icon = Find<Image>("MonsterInfo/Icon");
	icon->sprite = kind.Portrait();
	SetText("MonsterInfo/Name", kind.name);
	SetText("MonsterInfo/Desc", kind.description);

	std::vector<int> skills = kind.skills;
	auto inactive = std::stable_partition(skills.begin(), skills.end(), SkillModule::IsSkillSetUp);
	MInfo->SkillList.insert(MInfo->SkillList.end(), skills.begin(), inactive);
	Find<SkillList>("MonsterSkill")->ShowMonsterSkills(skills, inactive - skills.begin(), MInfo, node);
}

void SkillSetPanel::ShowCards() {
	SetText("HeroSkill/Title", Word(YourSkills));
	SetText("HeroSkill/Info", Word(TapACard) + "  " + InRed(CardCount()));
	SetText("HeroSkill/Hint", Word(HowToLearn));

	std::vector<SkillList::Entry> cards;
	for (int card : SkillCards::All()) {
		auto *row = CSV::skill_card_def::Get(card);
		bool isUsable = SkillCards::IsUsable(card);
		cards.push_back({card, LoadSprite::GetSkillCard(row->res_id()), DescFormat::GetDesc(row->name()),
		                 Word(isUsable ? Ready : NotLearnt), isUsable});
	}
	auto onTap = [this](int card) { SkillCards::IsUsable(card) ? ShowCard(card) : Toast(LearnItFirst); };
	for (NodeRef item : Find<SkillList>("HeroSkill")->Show(cards, At("HeroSkillItem"), onTap)) {
		bool isCarried = SkillCards::IsCarried(ToInt(item->name));
		item->At("Image")->Show(isCarried);
		item->At("Icon")->scale = isCarried ? Vec3(1, 1, 1) : Vec3(0.8f, 0.8f, 0.8f);
	}
}

void SkillSetPanel::ShowCard(int card) {
	ClickSkillCardID = card;
	auto *row = CSV::skill_card_def::Get(card);
	SkillList::OpenDetail(node, LoadSprite::GetSkillCard(row->res_id()), DescFormat::GetDesc(row->desc()));
	At("SkillInfo/Choose")->Show(true);
	SetText("SkillInfo/Choose/Num", CardCount());
	SetText("SkillInfo/Choose/Use", Word(Carried));
	At("SkillInfo/Choose/Click/Image")->Show(SkillCards::IsCarried(card));
}

void SkillSetPanel::OnClickTraitRaiseBtn() {
	Find<RightOffer>("TraitRaiseUI")->Offer(RaisePotential, CardSlotOffer, CardSlotShelf);
}

/// A hungry pet eats first, and the player presses again. When there is no food it is offered, and the fight begins as
/// that offer closes; without an offer it begins at once.
void SkillSetPanel::OnClickFight() {
	auto pet = PetData::GetFightPet();
	bool isHungry = pet->ID != 0 && pet->FoodValue < 1;
	if (isHungry && (PetData::AutomaticFeedFightPet(*pet) || LoadPanel::PanelIsActive("AdFunctionPanel"))) return;
	AutomaticFeedCallBack();
}

void SkillSetPanel::AutomaticFeedCallBack() {
	int AutomaticFightNum = Find<CountControl>("AutomaticFight/ChooseNum")->CountInRange();
	if (auto fight = Open<FightEventPanel>())
		fight->Init(ThisEventID, MInfo, MonsterIsCryptMonster, MonsterIsRescoure, AutomaticFightNum, ThisFightType);
	SkillCards::TeachPet();
	OnClose();
	LoadPanel::ClosePanel("MonsterCryptPanel");
}

void SkillSetPanel::OnClose() { LoadPanel::ClosePanel("SkillSetPanel"); }
