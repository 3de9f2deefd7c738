/*
 * Recycles the pieces as soon as Init is called and shows the outcome, so calling Init is the act
 * itself and belongs after the player's consent. ForeverEquipment returns the gains; ShowGains
 * then draws them and, after a reduction, the pieces that stay. ShowGains is static and works only
 * on the panel it is given, which needs the same named parts as this one.
 */
#include "game/modes/forever_equipment/pieces/recycling/RecastRewardPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/items/PropType.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/forever_equipment/ForeverEquipment.h"
#include "game/modes/forever_equipment/pieces/PieceViews.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(RecastRewardPanel)
SCREEN(RecastRewardPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}, {"TrueBtn", Screen::Free}})

void RecastRewardPanel::Created() {
	for (const char *button : {"Ret", "TrueBtn"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
}

void RecastRewardPanel::Init(Records<ForeverEquipInfo> foreverEquipInfos, PieceGrowth::ForevrEquipEventType type) {
	enum { Received = 1894, Materials = 1896, Recast = 1897, Reduced, RecastText, ReducedText };
	bool isRecast = type == PieceGrowth::装备重铸;
	SetText("Title", Word(isRecast ? Recast : Reduced));
	SetText("T1", Word(isRecast ? RecastText : ReducedText));
	SetText("Gains/Title/Text", Word(isRecast ? Received : Materials));
	auto gains = isRecast ? ForeverEquipment::Recast(foreverEquipInfos) : ForeverEquipment::Reduce(foreverEquipInfos);
	// Recast pieces are gone, so the second list is empty for them, while reduced ones stay with
	// the player.
	ShowGains(*node, gains, isRecast ? Records<ForeverEquipInfo>() : foreverEquipInfos);
}

/// Downwards.
static void Lengthen(Node &part, float by) {
	part.SetSize({part.Size().x, part.Size().y + by});
	// Growing by 238 adds 119 above and below the middle; moving down by 119 keeps the upper edge
	// where it was.
	part.offset.y -= by / 2;
}

void RecastRewardPanel::ShowGains(Node &panel, const Records<PropInfo> &gains,
                                  const Records<ForeverEquipInfo> &staying) {
	constexpr float RoomForStaying = 238;
	// When nothing stays, the gains take over that room. The height is added to the present one,
	// so a second such call on the same panel would add it again.
	if (staying.empty())
		for (const char *part : {"Gains", "Gains/List"}) Lengthen(*panel.At(part), RoomForStaying);
	panel.Find<RewardList>("Gains/List")->Show(gains);
	panel.At("Staying")->Show(!staying.empty());
	NodeRef list = panel.At("Staying/List/Viewport/Content");
	Util::RemoveChildren(list);
	for (auto &piece : staying) {
		NodeRef item = Util::CloneObj(panel.At("Item"), list);
		item->Find<Image>("Image")->sprite = PieceViews::IconOf(piece->ID, piece->AddStar);
		item->Find<Text>("Num")->text = AsText(piece->Num);
		// The record is captured by value, so the handler keeps it alive after the list has gone.
		item->Find<Button>("Image")->click.Set([piece] {
			if (auto info = Open<PropInfoPanel>())
				info->InitForeverEquip(PropType::ForeverEquipment, piece->ID, piece->AddStar, piece->Num);
		});
	}
}
