#include "game/fight/encounters/popups/MoveEventPanel_Fall.h"

#include "engine/base/Global.h"
#include "engine/base/Whim.h"
#include "game/app/Words.h"
#include "game/fight/encounters/rules/Spoils.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/items/boxes/BoxDropModule.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "tables/instance_event_def.h"
#include "tables/role_attribute_def.h"

#include <algorithm>
#include <cmath>

COMPONENT_NAME(MoveEventPanel_Fall)
SCREEN(MoveEventPanel_Fall, .haltsHero = true)

static constexpr int NothingHappened = 347, ItCostYou = 559; // texts

static bool IsInjury(int attribute) {
	return attribute == Attributes::InnerInjury || attribute == Attributes::OuterInjury;
}

static std::string LossText(const Spoils &losses) {
	std::vector<std::string> parts;
	for (const PropInfo &loss : losses.items)
		if (auto *attribute = CSV::role_attribute_def::Get(loss.ID))
			parts.push_back(DescFormat::GetDesc(attribute->attribute_name()) + (IsInjury(loss.ID) ? "+" : "-") +
			                AsText(loss.Num));
	return Join(parts, "  ");
}

/// Nobody loses more than he has, nor dies of a branch: he could not have gone round it.
static int MostOf(const PropInfo &loss) {
	const HeroInfo &hero = *PlayerData::GetHero();
	switch (loss.Type == PropType::HeroAttribute ? loss.ID : 0) {
	case Attributes::Hp: return int(std::ceil(hero.Hp)) - 1;
	case Attributes::Vigour: return int(std::ceil(hero.Vigor));
	case Attributes::Food: return int(std::ceil(hero.Food));
	default: return loss.Num;
	}
}

/// Drops know no counts below 1, and as a gift health would raise his highest health for good.
static void Suffer(const PropInfo &loss) {
	switch (loss.Type == PropType::HeroAttribute ? loss.ID : 0) {
	case Attributes::Hp: return Hero::ChangeHeroHp(-loss.Num);
	case Attributes::Vigour: return Hero::ChangeHeroVigor(-loss.Num);
	case Attributes::Food: return Hero::ChangeHeroFood(-loss.Num);
	default: DropModule::AddDropProp(loss.Type, loss.ID, IsInjury(loss.ID) ? loss.Num : -loss.Num, DropPropWay::其他);
	}
}

/// One of so many stories, but not that of the last time: he may fall twice on one way.
static int AnotherStory(int count) {
	static Global<int> last;
	*last = count > 1 ? (*last + Whim::Range(1, count)) % count : 0;
	return *last;
}

void MoveEventPanel_Fall::Created() {
	for (const char *button : {"True", "Ret"}) OnClick(button, &MoveEventPanel_Fall::OnClickTrueBtn);
}

void MoveEventPanel_Fall::Init(int EventID) {
	auto *event = CSV::instance_event_def::Get(EventID);
	if (!event) return LoadPanel::ClosePanel("MoveEventPanel_Fall");
	CSV::Texts endings = event->end_ui_disp();
	std::string story = endings.empty() ? "" : DescFormat::GetDesc(endings[AnotherStory(endings.size())]);

	Spoils losses;
	if (event->drop_id() != 0) losses.Add(DropModule::AnalysisDrop(event->drop_id(), 1, 0));
	for (PropInfo &loss : losses.items) loss.Num = std::min(loss.Num, MostOf(loss));
	std::erase_if(losses.items, [](const PropInfo &loss) { return loss.Num < 1; });
	bool isUnhurt = losses.items.empty();
	SetText("Desc", isUnhurt ? story + "\n" + Word(NothingHappened) : story);
	SetText("Loss", isUnhurt ? "" : Word(ItCostYou) + "\n" + LossText(losses));
	std::ranges::for_each(losses.items, Suffer);
}

void MoveEventPanel_Fall::OnClickTrueBtn() {
	BoxDropModule::EventHappen(GameEventType::路途受伤); // first, or he would walk on beneath the find
	LoadPanel::ClosePanel("MoveEventPanel_Fall");
}
