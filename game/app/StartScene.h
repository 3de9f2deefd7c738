#pragma once

/// What stands in the scene from the start to the end of the program. A feature with an object of that kind adds it
/// here: a layer of the screen by its name, with a layout of that name if it has a look; anything else in Build.
class StartScene {
public:
	static void Build();
};
