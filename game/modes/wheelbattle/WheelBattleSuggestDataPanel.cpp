#include "game/modes/wheelbattle/WheelBattleSuggestDataPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/fight/snapshots/PlayerCard.h"
#include "game/fight/snapshots/SideBoard.h"
#include "game/modes/wheelbattle/WheelStages.h"
#include "tables/wheel_battle_def.h"

namespace WheelBattle {

COMPONENT_NAME(WheelBattleSuggestDataPanel)

void WheelBattleSuggestDataPanel::Created() {
	enum : int { Previous = 2741, Next = 2742 };
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Left/Change/Previous", [this] { Turn(-1); });
	OnClick("Left/Change/Next", [this] { Turn(1); });
	SetText("Left/Change/Previous/Text", Word(Previous));
	SetText("Left/Change/Next/Text", Word(Next));
}

void WheelBattleSuggestDataPanel::Init(const SuggestLevelData &suggestions) {
	stage = suggestions;
	At("Left/Change")->Show(stage.suggestDataList.size() > 1);
	if (auto *row = WheelStages::GetTab(stage.layer, stage.level)) SetText("Title", WheelStages::NameOf(*row));
	Turn(0);
}

void WheelBattleSuggestDataPanel::Turn(int by) {
	constexpr int Rounds = 2744; // a text
	int count = int(stage.suggestDataList.size());
	if (count == 0) return LoadPanel::ClosePanel(node);
	suggestDataIndex = (suggestDataIndex + by + count) % count;
	const SuggestData &one = stage.suggestDataList[suggestDataIndex];
	auto board = Find<SideBoard>("Left/Square");
	board->ShowSnapshot(Json::Object().Set("data", one.data));

	const Json &hero = one.data["hero"];
	PlayerCard::Player player{.head = ToInt(hero["heroID"].AsText()), .frame = ToInt(hero["headRing"].AsText())};
	if (one.head.IsObject()) player = PlayerCard::HeadOf(Json::Object().Set("head", one.head));
	player.name = one.nickName;
	player.power = board->CombatPower();
	Find<PlayerCard>("Right/Card")->Show(player);
	SetText("Right/Round", Word(Rounds) + Word(Words::Colon) + AsText(one.round));
	SetText("Left/Change/Index", Format("{0} / {1}", suggestDataIndex + 1, count));
}

} // namespace WheelBattle
