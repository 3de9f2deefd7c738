/*
 * Shows the heroes of role_def on the left and the chosen one in detail on the right, where he can
 * be taken into use. ClickIndex holds the chosen role's ID, not a position, and is shared by the
 * list, the details and the button. The whole screen is rebuilt after a delivery or a successful
 * change, while a tap on an entry only moves the frame and refreshes the details.
 */
#include "game/units/hero/ChangeRolePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/items/PropType.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/items/sheet/PlayerInfoPanel.h"
#include "game/save/PlayerData.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/HeroInfo.h"
#include "game/units/hero/RoleChange.h"
#include "tables/role_def.h"

COMPONENT_NAME(ChangeRolePanel)
SCREEN(ChangeRolePanel, .taps = Screen::Guided)

void ChangeRolePanel::Created() {
	OnClick("Ret", &ChangeRolePanel::OnClose);
	OnClick("Right/Use", &ChangeRolePanel::OnClickRoleUse);
	OnClick("Right/AttribInfoBtn", &ChangeRolePanel::OnClickRoleInfo);
	// A delivery may bring a hero, which changes his lock and the text of the button. What was
	// delivered is not looked at.
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { InitRoleUI(); });
}

void ChangeRolePanel::FirstFrame() { InitRoleUI(); }

// Asked anew every frame, so the button follows changes that happen without a tap here.
void ChangeRolePanel::Frame() { ShowAsReady(At("Right/Use"), RoleChange::IsReady(ClickIndex)); }

void ChangeRolePanel::InitRoleUI() {
	// The left side goes first, because it chooses the default role that the right side describes.
	InitRoleLeft();
	InitRoleRight();
	SetText("Title", Word(1614));
}

/// The frame of an entry, plain or chosen.
static void FrameHero(NodeRef entry, bool chosen) {
	entry->Find<Image>("")->sprite = LoadSprite::GetCommen(chosen ? "ShopClick_2" : "ShopClick_1");
}

void ChangeRolePanel::InitRoleLeft() {
	NodeRef content = At("Left/Scroll View/Viewport/Content");
	DeleteNoUsePanel::DeleteChild(content, "");
	for (const auto &role : CSV::role_def::ms_table) {
		// Only an unset choice is filled, so a rebuild keeps the hero that the player was looking
		// at.
		if (ClickIndex == 0) ClickIndex = role.id();
		NodeRef entry = PanelUtil::CloneObj(At("Left/Item"), content);
		entry->name = AsText(role.id());
		entry->Find<Image>("Icon")->sprite = LoadSprite::GetRoleHeadSquare(role.id());
		entry->Find<Text>("Name")->text = DescFormat::GetDesc(role.role_name());
		// Marks the hero now in use, who need not be the one chosen in the list.
		if (role.id() == PlayerData::GetHero()->ID)
			entry->Find<Text>("Name")->text += "<color=white>" + Word(1618) + "</color>";
		entry->Find<Text>("Job")->text = DescFormat::GetDesc(role.role_career());
		entry->At("Lock")->Show(!RoleChange::IsOwned(role.id()));
		FrameHero(entry, role.id() == ClickIndex);
		entry->Find<Button>("")->click.Add([this, id = role.id()] { OnClickRoleItem(id); });
	}
}

void ChangeRolePanel::InitRoleRight() {
	auto *role = CSV::role_def::Find(ClickIndex);
	// Without a row for the choice, the right side stays as it was.
	if (!role) return;
	SetText("Right/Name", DescFormat::GetDesc(role->role_name()));
	// The words for the sexes follow each other, offset by 83: sex_id 1 shows word 84.
	SetText("Right/Sex", Word(Words::Sex) + Word(Words::Colon) + Word(role->sex_id() + 83));
	SetText("Right/Info/1", Word(Words::Story));
	SetText("Right/Info/2", DescFormat::GetDesc(role->role_desc()));
	SetText("Right/Info/3", Word(Words::Skill));
	SetText("Right/Info/4", DescFormat::GetDesc(role->special_skill_desc()));
	SetText("Right/AttribInfoBtn/Text", Word(418));
	SetText("Right/Text", Word(1619));
	Find<Image>("Right/Icon")->sprite = LoadSprite::GetRoleBody(ClickIndex);
	SetRoleBtn();
}

void ChangeRolePanel::SetRoleBtn() {
	// For a hero not yet owned, the same button offers the way to the shop.
	SetText("Right/Use/Text", Word(RoleChange::IsOwned(ClickIndex) ? 1615 : Words::ToTheShop));
}

void ChangeRolePanel::OnClickRoleItem(int role) {
	NodeRef content = At("Left/Scroll View/Viewport/Content");
	// Unframes the old entry while ClickIndex still names it. Tapping the chosen hero again is
	// harmless: his frame is taken off and put back.
	FrameHero(content->At(AsText(ClickIndex)), false);
	ClickIndex = role;
	FrameHero(content->At(AsText(ClickIndex)), true);
	InitRoleRight();
}

void ChangeRolePanel::OnClickRoleUse() {
	// When Use returns false, nothing here is redrawn. Otherwise the mark of the present hero has
	// to move, and an open PlayerInfoPanel must show the new one.
	if (!RoleChange::Use(ClickIndex)) return;
	InitRoleUI();
	if (PlayerInfoPanel::Me) PlayerInfoPanel::Me->ResetUI();
}

void ChangeRolePanel::OnClickRoleInfo() { PropInfoPanel::Show(PropType::Role, ClickIndex, 1); }

void ChangeRolePanel::OnClose() { LoadPanel::ClosePanel(node); }
