#include "engine/net/Network.h"
#include "engine/ui/Layouts.h"
#include "game/app/DescFormat.h"
#include "game/app/LoadSprite.h"
#include "game/items/DropModule.h"
#include "game/save/FileSaveData.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/dialogs/CommonUnLockPanel.h"
#include "game/ui/dialogs/DisplayImagePanel.h"
#include "game/ui/dialogs/InputCountPanel.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/ui/dialogs/QuantityControlPanel.h"
#include "game/ui/dialogs/SecondaryConfirmationPanel.h"
#include "game/ui/dialogs/SelectOperationPanel.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/ui/dialogs/ShowImageHintPanel.h"
#include "game/ui/dialogs/ShowRewardPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/dialogs/SmallHintWithIconPanel.h"
#include "game/ui/dialogs/SystemHelpHintPanel.h"
#include "tests/Game.h"
#include "tests/game/ui/Looks.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace {

std::string Word(int id) { return DescFormat::GetWorldStockDesc(id); }

std::string Chinese = "夜里林子里有狼。\n现在出发，到松林要走 <color=#ab0e0e>40</color> 分钟，确定吗？";
std::string Tale = "潮水退下去以后，礁石之间会留下一些浅浅的水洼。小螃蟹最爱躲在那里，运气好的时候还能捡到搁浅的鱼。"
                   "傍晚之前记得回来：天一黑，沙滩上就只剩下风声和看不清的影子了。\n\n";

/// A dialog with the kind of content that the game gives it.
struct Exhibit {
	const char *panel, *name;
	void (*fill)();
	double wait = 0.5; ///< seconds until it has settled
};

Records<PropInfo> Finds(int count) {
	static constexpr int Items[] = {10001, 10002, 10005, 10007, 10013, 10026, 10028, 10080, 10081, 10184};
	Records<PropInfo> finds;
	for (int i = 0; i < count; i++)
		finds.push_back(std::make_shared<PropInfo>(PropInfo{.ID = Items[i % 10], .Type = 1, .Num = 1 + i * i * 7}));
	return finds;
}

const Exhibit Exhibits[] = {
    {"SmallHintPanel", "confirm", [] { SmallHintPanel::Me->Init(Word(689), Chinese, {}); }},
    {"SmallHintPanel", "confirm-once",
     [] {
	     SmallHintPanel::Me->Init_2(Word(689), Tale, Word(111), "", {}, Align::MiddleLeft);
	     SmallHintPanel::Me->SetAutoClose(true, 9);
     }},
    {"SmallHintPanel", "confirm-diamonds",
     [] {
	     SmallHintPanel::Me->Init_3(Word(689), Chinese, Word(111), Word(112), {}, {});
	     SmallHintPanel::Me->ShowDiamonds();
	     SmallHintPanel::Me->SetTrueButtonShowTime(5);
     }},
    {"SmallHintWithIconPanel", "confirm-item",
     [] { SmallHintWithIconPanel::Me->Init(Word(689), Chinese, Word(111), Word(112), *Finds(9).back(), {}, {}); }},
    {"SecondaryConfirmationPanel", "yes-or-no", [] { SecondaryConfirmationPanel::Me->Init(Chinese, {}); }},
    {"ShowHintInfoPanel", "information", [] { ShowHintInfoPanel::Me->Init(Word(689), Tale, true, Align::MiddleLeft); }},
    {"ShowHintInfoPanel", "information-long",
     [] { ShowHintInfoPanel::Me->Init(Word(689), Tale + Tale + Tale + Tale, true, Align::UpperLeft, true); }},
    {"ShowImageHintPanel", "information-picture",
     [] { ShowImageHintPanel::Me->Init(LoadSprite::Getitem(10028), Chinese); }},
    {"LongHintPanel", "long-text",
     [] { LongHintPanel::Me->Init(Word(689), Tale + Tale + Tale + Tale + Tale + Tale + Tale + Tale, {}, false, 5); }},
    {"SystemHelpHintPanel", "help", [] { SystemHelpHintPanel::Me->Init(Word(689), Tale + Tale); }},
    {"DisplayImagePanel", "picture", [] { DisplayImagePanel::Me->Init(LoadSprite::GetMap(1002)); }},
    {"SelectOperationPanel", "choices",
     [] {
	     SelectOperationPanel::Instance->Init(Word(689), {{"查看阵容"}, {"回放战斗"}, {Word(111)}}, true);
     }},
    {"ShowRewardPanel", "reward", [] { ShowRewardPanel::Me->Init(Finds(3), false); }},
    {"ShowRewardPanel", "reward-many",
     [] { ShowRewardPanel::Me->Init(Word(605), Finds(24), 0, "都放进背包里了", {}); }},
    {"ShowRewardPanel", "reward-recharge",
     [] { ShowRewardPanel::Me->Init(Word(605), {DropModule::DropText(1, 10081, 3)}, 1, {}); }},
    {"CommonUnLockPanel", "unlock", [] { CommonUnLockPanel::Me->Init(1, 5, 1, 10002, 20, Chinese, {}); }},
    {"QuantityControlPanel", "count", [] { QuantityControlPanel::Instance->Init(Word(689), 12, 1, 99, {}); }},
    {"InputCountPanel", "count-from-zero", [] { InputCountPanel::Instance->Init(Word(689), 0, 5, {}, {}); }},
    {"LoadingPanel_2", "waiting", [] {}, 4},
    {"NetworkHintPanel", "no-network", [] {}},
};

TEST(Gallery, DialogsLookRight) {
	struct {
		const char *name;
		int width, height, language;
	} screens[] = {{"4x3", 1024, 768, 0}, {"21x9-en", 1680, 720, 2}};
	for (auto &screen : screens) {
		Game game;
		Video::Open({.headless = true, .width = screen.width, .height = screen.height});
		FileSaveData::Me->GSystem.language = screen.language;
		Layouts::Forget();
		Network::Pretend(false);
		LoadPanel::ClosePanel("StatementPanel");
		LoadPanel::AddPanel("StartUIPanel");
		for (auto &exhibit : Exhibits) {
			LoadPanel::AddPanel(exhibit.panel);
			NodeRef panel = LoadPanel::GetPanelTrans(exhibit.panel);
			ASSERT_TRUE(panel) << exhibit.panel;
			exhibit.fill();
			game.Pass(exhibit.wait);
			TakePicture(std::string(exhibit.name) + "-" + screen.name);
			EXPECT_THAT(Blemishes(panel), IsEmpty()) << exhibit.name << " " << screen.name;
			LoadPanel::ClosePanel(panel);
			game.Pass(0.1);
		}
		for (const char *text : {"解锁成功", "条件还没有达成", "树皮纤维*3"}) GameHintPanel::InitSuspension(text);
		GameHintPanel::InitMarquee("春天来了，海面上的冰开始化开。");
		game.Pass(2);
		TakePicture(std::string("toasts-") + screen.name);
	}
}

} // namespace
