#pragma once

// What the screens announce to the floors above them.
namespace game {

// A dialog or a further screen has left the stack: what waited behind it may open.
struct DialogClosedEvent {};
// The quest host has become the main screen.
struct QuestShownEvent {};
// The game is about to fade to its title.
struct ReturnToTitleEvent {};

}  // namespace game
