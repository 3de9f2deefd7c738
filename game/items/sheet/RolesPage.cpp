/*
 * Builds the list of roles on the left from the role_def table and the details of one of them on
 * the right. ClickIndex, the role last chosen, ties the two sides together and also decides what
 * the use and info buttons act on. A click on an item, a delivered purchase or a successful change
 * of role leads back to InitRoleUI, which draws both sides again from current data.
 */
#include "game/items/sheet/RolesPage.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/items/PropType.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/save/PlayerData.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/HeroInfo.h"
#include "game/units/hero/RoleChange.h"
#include "tables/role_def.h"

void RolesPage::Created() {
	OnClick("Content/BG/3/Right/Use", &RolesPage::OnClickRoleUse);
	OnClick("Content/BG/3/Right/AttribInfoBtn", &RolesPage::OnClickRoleInfo);
	// A delivery can change which roles are owned, and with that the locks and the label of the
	// use button. A hidden page is left alone.
	PurchaseDropModule::delivered->Add(*this, [this](int, int) {
		if (At("Content/BG/3")->Shown()) InitRoleUI();
	});
}

/// The rest after a change ends while he looks on.
void RolesPage::Frame() { ShowAsReady(At("Content/BG/3/Right/Use"), RoleChange::IsReady(ClickIndex)); }

// Left goes first, because it turns a ClickIndex of 0 into the first role of the table; the right
// side finds no row for 0.
void RolesPage::InitRoleUI() {
	InitRoleLeft();
	InitRoleRight();
}

void RolesPage::InitRoleLeft() {
	NodeRef list = At("Content/BG/3/Left/Scroll View/Viewport/Content");
	DeleteNoUsePanel::DeleteChild(list, "");
	for (const auto &role : CSV::role_def::ms_table) {
		int id = role.id();
		// Set before the sprites are picked, so the default role is highlighted on the first
		// showing too.
		if (ClickIndex == 0) ClickIndex = id;
		NodeRef item = PanelUtil::CloneObj(At("Content/BG/3/Left/Item"), list);
		item->name = AsText(id);
		item->Find<Image>("")->sprite = LoadSprite::GetCommen(id == ClickIndex ? "ShopClick_2" : "ShopClick_1");
		item->Find<Image>("Icon")->sprite = LoadSprite::GetRoleHeadSquare(id);
		bool isPresent = id == PlayerData::GetHero()->ID;
		item->Find<Text>("Name")->text = DescFormat::GetDesc(role.role_name()) + (isPresent ? Word(1618) : "");
		item->Find<Text>("Job")->text = DescFormat::GetDesc(role.role_career());
		item->At("Lock")->Show(!RoleChange::IsOwned(id));
		item->Find<Button>("")->click.Add([this, id] { OnClickRoleItem(id); });
	}
}

void RolesPage::InitRoleRight() {
	// Without a row for the choice, the right side keeps what it showed before.
	auto *role = CSV::role_def::Find(ClickIndex);
	if (!role) return;
	const std::pair<const char *, std::string> texts[] = {
	    {"Name", DescFormat::GetDesc(role->role_name())},
	    {"Sex", Word(Words::Sex) + Word(Words::Colon) + Word(role->sex_id() + 83)},
	    {"Info/1", Word(Words::Story)},
	    {"Info/2", DescFormat::GetDesc(role->role_desc())},
	    {"Info/3", Word(Words::Skill)},
	    {"Info/4", DescFormat::GetDesc(role->special_skill_desc())},
	    {"AttribInfoBtn/Text", Word(418)},
	    {"Text", Word(1619)},
	    {"Use/Text", Word(RoleChange::IsOwned(ClickIndex) ? 1615 : Words::ToTheShop)},
	};
	NodeRef right = At("Content/BG/3/Right");
	for (auto &[place, text] : texts) right->Find<Text>(place)->text = text;
	right->Find<Image>("Icon")->sprite = LoadSprite::GetRoleBody(ClickIndex);
}

void RolesPage::OnClickRoleItem(int role) {
	ClickIndex = role;
	InitRoleUI();
}

void RolesPage::OnClickRoleUse() {
	// After a change the mark behind the present hero's name has to move, so the list is built
	// anew.
	if (RoleChange::Use(ClickIndex)) InitRoleUI();
}

void RolesPage::OnClickRoleInfo() { PropInfoPanel::Show(PropType::Role, ClickIndex, 1); }
