/*
 * Builds small node trees under Scene::Root, drives them with Engine::Step and checks which
 * callbacks run, in what order, and where nodes stand. Witness adds its label and a mark for each
 * callback to one static string, and Told empties that string, so an expectation sees just what
 * happened since the one before. Engine::End after each test ends the engine, so that the next one
 * starts with an empty scene.
 */
#include "engine/Engine.h"
#include "engine/base/Report.h"
#include "engine/scene/Scene.h"

#include <gtest/gtest.h>

namespace {

/// Writes down what happens to it.
class Witness : public Component {
public:
	std::string label;
	int level = 0; ///< no field, so a clone starts with 0
	FIELDS(label)

	static inline std::string told;
	void Tell(const char *what) { told += (told.empty() ? "" : " ") + label + what; }
	void Created() override { Tell("+"); }
	void FirstFrame() override { Tell("1"); }
	void Frame() override { Tell("f"); }
	void Shown() override { Tell("s"); }
	void Hidden() override { Tell("h"); }
	void Removed() override { Tell("-"); }
};

class SceneTest : public testing::Test {
protected:
	void SetUp() override { Witness::told.clear(); }
	void TearDown() override { Engine::End(); }
	static std::string Told() { return std::exchange(Witness::told, ""); }
	// The node is hidden before the component is added, so nothing is told until the test shows
	// it, and by then the label is set.
	static NodeRef Witnessed(NodeRef parent, const std::string &name) {
		auto node = parent->AddChild(name);
		node->Show(false);
		node->Add<Witness>()->label = name;
		return node;
	}
};

TEST_F(SceneTest, AComponentLivesWhileAllAboveItAreShown) {
	auto outer = Witnessed(Scene::Root(), "a");
	auto inner = Witnessed(outer, "b");
	// The inner node is switched on, but the outer one above it is still hidden, so nothing runs
	// yet.
	inner->Show(true);
	EXPECT_EQ(Told(), "") << "hidden templates never run";
	outer->Show(true);
	EXPECT_EQ(Told(), "a+ as b+ bs") << "inside the call that shows them, outer ones first";
	Engine::Step(0.1f);
	// The first-frame calls of both components come before the frame call of either.
	EXPECT_EQ(Told(), "a1 b1 af bf");
	outer->Show(false);
	EXPECT_EQ(Told(), "ah bh");
	Engine::Step(0.1f);
	outer->Show(true);
	EXPECT_EQ(Told(), "as bs") << "creation runs once";
	Engine::Step(0.1f);
	EXPECT_EQ(Told(), "af bf");
	// Remove only marks the node. The next Step still runs its frame, then hides outer and inner,
	// then removes them in the same order.
	outer->Remove();
	EXPECT_EQ(Scene::Root()->Child("a/b"), inner) << "still found until the end of the frame";
	EXPECT_EQ(Told(), "");
	Engine::Step(0.1f);
	EXPECT_EQ(Told(), "af bf ah bh a- b-");
	// A NodeRef turns false once its node is gone, even though the test still holds it.
	EXPECT_FALSE(inner);
	EXPECT_FALSE(Scene::Root()->Child("a"));
}

TEST_F(SceneTest, ACloneRunsWithItsFieldsAndNothingElse) {
	auto templ = Witnessed(Scene::Root(), "t");
	// The level is not among the FIELDS, so the clone must not get the 7, while the label "t" and
	// the child with its size are copied.
	templ->Get<Witness>()->level = 7;
	templ->AddChild("inside")->size = {3, 4};
	auto clone = templ->Clone();
	EXPECT_EQ(Told(), "") << "a copy of a hidden node is hidden";
	clone->Show(true);
	EXPECT_EQ(Told(), "t+ ts");
	EXPECT_EQ(clone->Get<Witness>()->level, 0);
	EXPECT_EQ(clone->Child("inside")->Size(), Vec2(3, 4));
	EXPECT_EQ(clone->Order(), 1) << "appended last";
}

TEST_F(SceneTest, OnlyTheCallThatThrowsEnds) {
	struct Thrower : Component {
		// A default Ref points to nothing. Using it ends this call with an error that is reported,
		// and the component's frames still run afterwards.
		void Created() override { Ref<Witness>()->Tell("never"); }
		void Frame() override { throw std::runtime_error("broken"); }
	};
	std::vector<std::string> reports;
	ListenToReports([&](Severity, std::string_view text) { reports.emplace_back(text); });
	Scene::Root()->AddChild("bad")->Add<Thrower>();
	auto good = Witnessed(Scene::Root(), "g");
	good->Show(true);
	Engine::Step(0.1f);
	Engine::Step(0.1f);
	EXPECT_EQ(Told(), "g+ gs g1 gf gf");
	// Three calls fail, one in Created and two in Frame, but the repeated text is reported once.
	ASSERT_EQ(reports.size(), 2u) << "what repeats every frame is told once";
	EXPECT_NE(reports[0].find("bad, when created: no "), std::string::npos) << reports[0];
	EXPECT_EQ(reports[1], "bad, in a frame: broken");
}

TEST_F(SceneTest, WhatIsMissingIsReplacedAndToldOnce) {
	std::vector<std::string> reports;
	ListenToReports([&](Severity, std::string_view text) { reports.emplace_back(text); });
	auto panel = Scene::Root()->AddChild("Panel");
	// The path does not exist, so Find reports it and gives a substitute. Asking again gives the
	// same one, label included, without a second report.
	panel->Find<Witness>("Title/Text")->label = "kept";
	EXPECT_EQ(panel->Find<Witness>("Title/Text")->label, "kept");
	panel->At("Gone")->Show(false);
	EXPECT_EQ(reports.size(), 2u);
	// The substitutes do not become children of the panel.
	EXPECT_EQ(panel->Count(), 0);
}

TEST_F(SceneTest, PlacesFollowAnchorsScaleAndTurns) {
	auto canvas = Scene::Root()->AddChild("Canvas");
	canvas->size = {1024, 768};
	canvas->scale = {0.01f, 0.01f, 1};
	auto box = canvas->AddChild("box");
	box->Stretch(10);
	// 10 goes off at each edge: 1024 - 20 = 1004 and 768 - 20 = 748.
	EXPECT_EQ(box->Size(), Vec2(1004, 748));
	EXPECT_EQ(box->LocalPos(), Vec3(0, 0));

	auto corner = box->AddChild("corner");
	corner->anchorMin = corner->anchorMax = {1, 1};
	corner->pivot = {1, 1};
	corner->size = {50, 20};
	corner->offset = {-4, -6};
	// Anchor and pivot are both the upper right corner, so the size plays no part: 1004 / 2 - 4 =
	// 498 and 748 / 2 - 6 = 368.
	EXPECT_EQ(corner->LocalPos(), Vec3(498, 368));
	EXPECT_NEAR(corner->WorldPos().x, 4.98f, 1e-5);
	// The canvas scale of 0.01 is undone on the way in: 1 becomes 100 and -2 becomes -200.
	corner->SetWorldPos({1, -2, 0});
	EXPECT_NEAR(corner->LocalPos().x, 100, 1e-3);
	EXPECT_NEAR(corner->LocalPos().y, -200, 1e-3);

	// A quarter turn of the box takes (100, -200) to (200, 100), which is (2, 1) in the world.
	box->angles.z = 90;
	EXPECT_NEAR(corner->WorldPos().x, 2, 1e-5);
	EXPECT_NEAR(corner->WorldPos().y, 1, 1e-5);
	// With true the node keeps its place in the world under the new parent, so its local place has
	// to change.
	corner->MoveTo(canvas, true);
	EXPECT_NEAR(corner->WorldPos().x, 2, 1e-5);
}

TEST_F(SceneTest, ChildrenKeepTheOrderTheyAreGiven) {
	auto root = Scene::Root();
	for (auto name : {"a", "b", "c", "d"}) root->AddChild(name);
	auto names = [&] {
		std::string all;
		for (auto &child : root->Children()) all += child->name;
		return all;
	};
	root->Child("d")->SetOrder(1);
	EXPECT_EQ(names(), "adbc");
	// A number past the end means the last place.
	root->Child("a")->SetOrder(99);
	EXPECT_EQ(names(), "dbca");
	root->Child("b")->MoveTo(root->Child("c"));
	EXPECT_EQ(names(), "dca");
	// A path starts below the root and leaves out the root's own name.
	EXPECT_EQ(root->Child("c/b")->Path(), "c/b");
}

} // namespace
