/*
 * Gives UI tests a screen without a window, a way to open a layout and a finger to touch it with.
 * Frames pass only when Step is called, so a test decides exactly how much time lies between two
 * actions. TearDown ends the engine, so each test starts with a new one.
 */
#pragma once

#include "engine/Engine.h"
#include "engine/base/Report.h"
#include "engine/draw/Video.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Layouts.h"

#include <fstream>
#include <gtest/gtest.h>

/// A screen of 1024 × 768 pixels on which panels are opened from layouts written in the test, and fingers tap.
class ScreenTest : public testing::Test {
protected:
	std::vector<std::string> reports;

	void SetUp() override {
		// Listens before the screen is opened, so that complaints from there are collected too.
		ListenToReports([this](Severity, std::string_view text) { reports.emplace_back(text); });
		Video::Open({.headless = true, .width = 1024, .height = 768});
	}
	void TearDown() override { Engine::End(); }

	NodeRef Open(const std::string &layout, const std::string &name = "TestPanel") {
		Layouts::Define("UIPanel/" + name, layout);
		NodeRef panel = Layouts::Make("UIPanel/" + name);
		panel->MoveTo(Canvas::Node());
		panel->Stretch();
		Step();
		return panel;
	}
	static void Step(int frames = 1) {
		while (frames-- > 0) Engine::Step(1 / 60.0f);
	}
	static Vec2 Middle(NodeRef node) { return Canvas::ToScreen(node->ToWorld().Apply(node->Box().Center())); }
	static void Tap(Vec2 place) {
		Input::Press(place);
		Step(2);
		Input::Release();
		Step();
	}
	static void Tap(NodeRef node) { Tap(Middle(node)); }
	// The finger stays down at the end, exactly on `to`; the caller releases it, at once or after
	// holding still.
	static void Drag(Vec2 from, Vec2 to, int frames = 10) {
		Input::Press(from);
		Step();
		for (int i = 1; i <= frames; i++) {
			Input::Move(from + (to - from) * (float(i) / float(frames)));
			Step();
		}
	}
	/// Writes what is on the screen into a file, to look at it.
	static void Shoot(const std::string &file) {
		auto picture = Video::Picture(Canvas::ScreenSize(), [](Painter &painter) { Canvas::Draw(painter); });
		std::ofstream(file, std::ios::binary) << picture->Png();
	}
};
