// The game's own events, without and with one value. See engine/scene/Event.h for adding and removing listeners.
#pragma once

#include "engine/scene/Event.h"

using PlainEvent = Event<>;
template <class T> using ValueEvent = Event<T>;
