/*
 * Checks which picture a sprite lookup ends at for an item type, id and parameter, and what comes
 * back when the art is absent. The fixture writes a list of picture names to a temporary folder
 * and makes that the packaged one, so the tests rest on their own art. Table rows are pinned for
 * the length of a test, and Name turns the returned sprite into text that can be compared.
 * Language, map type and hero are shared state, which is why the globals are reset before and
 * after.
 */
#include "game/app/media/LoadSprite.h"

#include "engine/base/Global.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "game/modes/remademap/MapStores.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "tables/equipment_def.h"
#include "tables/forever_equipment_def.h"
#include "tables/forever_equipment_drop_def.h"
#include "tables/item_auxiliary_def.h"
#include "tables/pet_add_attribute.h"
#include "tables/pet_def.h"
#include "tests/TempFolder.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

namespace {

/// Art of the test's own: every picture that a list of names asks for.
struct LoadSpriteTest : testing::Test {
	TempFolder folder;

	void SetUp() override {
		Files::MakeFolder(folder / "pictures");
		Files::Write(folder / "pictures/index", "");
		// A heading in brackets gives the folder and the lines below it the names in it. "51..53"
		// stands for a run of names, of which the tests ask for the first and the last.
		Files::Write(
		    folder / "pictures/all.txt",
		    "[ImagePref/item]\n7 \"a\"\n7_1 \"b\"\n[ImagePref/equipment]\n30 \"a\"\n[ImagePref/UnitIcon]\n12 \"a\"\n"
		    "[ImagePref/OtherDrop]\n7 \"a\"\n200 \"a\"\n201 \"a\"\n[ImagePref/ForeverEquipIcon]\n51..53 \"a\"\n"
		    "[ImagePref/Museum/Icon]\nElement_4 \"a\"\n[ImagePref/RoleSkinIcon]\n3-2 \"a\"\n"
		    "[ImagePref/SalvageImage]\n5-1 \"a\"\n[ImagePref/RecommendImage]\n5 \"a\"\n[Animation/Rain]\n1 \"a\"\n");
		Paths::SetPackaged(folder.path);
		ResetGlobals();
	}
	void TearDown() override {
		Paths::SetPackaged("");
		ResetGlobals();
	}
	/// The path of a picture that is really there; "tile" for a placeholder and "none".
	static std::string Name(const Sprite *sprite) {
		// The null check has to come first, as the name is read from the sprite. A placeholder is
		// known by "missing" in its name.
		return !sprite ? "none" : sprite->name.find("missing") != std::string::npos ? "tile" : sprite->name;
	}
};

TEST_F(LoadSpriteTest, IconsGoByItemType) {
	// The rows refer to each other: added pet 4 leads to pet 9 and on to picture 12, and drop 8
	// leads to row 6, where its star 2 picks the third picture, 53.
	OnlyRows items(CSV::item_auxiliary_def::ms_table, R"([{"id": 7}])");
	OnlyRows equipment(CSV::equipment_def::ms_table, R"([{"id": 3, "equip_res": 30}])");
	OnlyRows pets(CSV::pet_def::ms_table, R"([{"id": 9, "res_id": 12}])");
	OnlyRows addedPets(CSV::pet_add_attribute::ms_table, R"([{"id": 4, "pet_id": 9}])");
	OnlyRows forever(CSV::forever_equipment_def::ms_table, R"([{"id": 6, "res": [51, 52, 53]}])");
	OnlyRows drops(CSV::forever_equipment_drop_def::ms_table, R"([{"id": 8, "name_id": 6, "initial_star": 2}])");
	// For type 604 a para of -1 takes id as a drop, while 0 takes it as the equipment itself and
	// picks res[0], 51. Para 3 lies past the three pictures and gives none, as does -2. The
	// OtherDrop cases ignore the id 99 and go by type, with 2000 sharing picture 200.
	struct {
		int type, id, para;
		std::string_view picture;
	} cases[] = {
	    {1, 7, -1, "ImagePref/item/7"},
	    {1, 8, -1, "none"},
	    {102, 3, -1, "ImagePref/equipment/30"},
	    {103, 9, -1, "ImagePref/UnitIcon/12"},
	    {1030, 4, -1, "ImagePref/UnitIcon/12"},
	    {1030, 5, -1, "none"},
	    {408, 4, -1, "ImagePref/Museum/Icon/Element_4"},
	    {604, 8, -1, "ImagePref/ForeverEquipIcon/53"},
	    {604, 6, 0, "ImagePref/ForeverEquipIcon/51"},
	    {604, 6, 3, "none"},
	    {604, 6, -2, "none"},
	    {7, 99, -1, "ImagePref/OtherDrop/7"},
	    {201, 99, -1, "ImagePref/OtherDrop/201"},
	    {2000, 99, -1, "ImagePref/OtherDrop/200"},
	};
	for (auto &[type, id, para, picture] : cases)
		EXPECT_EQ(Name(LoadSprite::GetMaterialSprite(type, id, para)), picture) << type << " " << id;
	// Item 7 is listed twice, as 7 and 7_1; the language number makes the suffix.
	System().language = 1;
	EXPECT_EQ(Name(LoadSprite::GetMaterialSprite(1, 7)), "ImagePref/item/7_1") << "the word on it is another";

	RemakeMap::MapManager::SwichMapType(RemakeMap::MapType::主线重做, 1);
	EXPECT_EQ(LoadSprite::GetMaterialSprite(102, 3), nullptr) << "there is no equipment in the remade world";
}

TEST_F(LoadSpriteTest, PathsOfSeveralParts) {
	// The hero's ID becomes the second half of the skin's name, so skin 3 of hero 2 is "3-2".
	PlayerData::GetHero()->ID = 2;
	EXPECT_EQ(Name(LoadSprite::GetRoleSkinIcon(3)), "ImagePref/RoleSkinIcon/3-2");
	EXPECT_EQ(Name(LoadSprite::GetSalvageImage(5, 1)), "ImagePref/SalvageImage/5-1");
	EXPECT_EQ(Name(LoadSprite::GetRain(1)), "Animation/Rain/1");
	EXPECT_EQ(Name(LoadSprite::GetRecommendImage("5")), "ImagePref/RecommendImage/5");
	// The number 5 and the text "5" take different routes, and the number must not end at the
	// text's picture.
	EXPECT_NE(Name(LoadSprite::GetRecommendImage(5)), "ImagePref/RecommendImage/5");
}

TEST_F(LoadSpriteTest, MissingArtIsLoggedAndShowsATile) {
	struct {
		const Art &art;
		Art::Name name;
		std::string_view said;
		bool shown;
	} cases[] = {
	    {LoadSprite::GetUnitIcon, "missing", "UnitIcon未查找到图片missing", true},
	    {LoadSprite::GetHeadFrame, -1, "HeadFrame未查找到图片-1", false},
	    {LoadSprite::GetRoundMonsterPicture, "missing", " RoundMonsterPicture未查找到图片missing", true},
	    {LoadSprite::GetRain, 99, "Rain未查找到图片99", true},
	    {LoadSprite::GetEventBG, "missing", "", true},
	    {LoadSprite::GetMap, "", "Map未查找到图片", false},
	};
	for (auto &[art, name, said, shown] : cases) {
		// The output of both streams is joined, so it does not matter which of them the message
		// goes to.
		testing::internal::CaptureStdout();
		testing::internal::CaptureStderr();
		const Sprite *sprite = art(name);
		std::string output = testing::internal::GetCapturedStdout() + testing::internal::GetCapturedStderr();
		EXPECT_EQ(sprite != nullptr, shown) << said;
		// Searching for an empty text would succeed in whatever was printed, so silence needs a
		// comparison of its own.
		if (said.empty())
			EXPECT_EQ(output, "");
		else
			EXPECT_NE(output.find(said), output.npos) << output;
	}
}

} // namespace
