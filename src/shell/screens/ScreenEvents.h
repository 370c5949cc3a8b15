#pragma once

// What the screens announce to the floors above them.
namespace game {

// The quest host has become the main screen.
struct QuestShownEvent {};
// The game is about to fade to its title.
struct ReturnToTitleEvent {};

}  // namespace game
