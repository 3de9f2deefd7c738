/*
 * Compares three kinds of single object reached through Instance: a scene component made on
 * demand, a screen that is there only while open, and plain data shared by threads. The fixture
 * ends the engine after each test, so none is carried over.
 */
#include "game/app/Singleton.h"
#include "engine/Engine.h"

#include <gtest/gtest.h>
#include <thread>

namespace {

class Weather : public Singleton<Weather> {};
class Screen : public Singleton_Simple<Screen> {};
class Area : public Singleton_Normal<Area> {
public:
	// Atomic, because any of the eight threads may be the one that runs the constructor.
	static inline std::atomic<int> made = 0;
	Area() { made++; }
	int id = 0;
};

struct SingletonTest : testing::Test {
	void TearDown() override { Engine::End(); }
};

TEST_F(SingletonTest, ASceneComponentIsMadeOnceAndStaysAlone) {
	Weather *first = &*Weather::Instance;
	EXPECT_EQ(first->node->Path(), "Weather Singleton");
	auto other = Scene::Root()->AddChild("other");
	other->Add<Weather>();
	// The newcomer does not take over, and the next step removes it from its node.
	EXPECT_EQ(&*Weather::Instance, first);
	Engine::Step(0.1f);
	EXPECT_FALSE(other->Get<Weather>());
	EXPECT_EQ(&*Weather::Instance, first);
	Engine::End();
	Scene::Root()->AddChild("mine")->Add<Weather>();
	EXPECT_EQ(Weather::Instance->node->name, "mine") << "found where it stands already";
}

TEST_F(SingletonTest, AScreenIsTheLastOneOpened) {
	EXPECT_FALSE(Screen::Instance);
	auto first = Scene::Root()->AddChild("1"), second = Scene::Root()->AddChild("2");
	first->Add<Screen>();
	second->Add<Screen>();
	EXPECT_EQ(Screen::Instance->node, second.Get());
	second->Remove();
	Engine::Step(0.1f);
	// The first screen still stands, but Instance does not fall back to it.
	EXPECT_FALSE(Screen::Instance);
}

TEST_F(SingletonTest, DataIsMadeOnceFromAnyThreadAndAnewInTheNextGame) {
	std::vector<std::thread> threads;
	for (int i = 0; i < 8; i++) threads.emplace_back([] { Area::Instance->id = 1; });
	for (auto &thread : threads) thread.join();
	EXPECT_EQ(Area::made, 1);
	Area::Instance->id = 7;
	EXPECT_EQ(Area::Instance->id, 7);
	Engine::End();
	// The 7 went with the old object; this access made a new one.
	EXPECT_EQ(Area::Instance->id, 0);
}

} // namespace
