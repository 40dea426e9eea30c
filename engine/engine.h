// Everything the game uses of the layer beneath it.
#pragma once

#include "engine/animation/animator.h"
#include "engine/application/application.h"
#include "engine/application/clock.h"
#include "engine/application/log.h"
#include "engine/application/numtext.h"
#include "engine/application/random.h"
#include "engine/contacts/body.h"
#include "engine/contacts/collider.h"
#include "engine/contacts/contacts.h"
#include "engine/content/check.h"
#include "engine/content/content.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/label.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/sprite.h"
#include "engine/input/input.h"
#include "engine/sound/film.h"
#include "engine/sound/sound.h"
#include "engine/sound/soundsource.h"
#include "engine/world/behaviours.h"
#include "engine/world/component.h"
#include "engine/world/countdown.h"
#include "engine/world/object.h"
#include "engine/world/scenes.h"
#include "engine/world/template.h"
#include "engine/world/watch.h"
#include "engine/world/world.h"

#include <algorithm>
#include <array>
#include <cmath>

// The game speaks the engine's few words without a prefix.
using namespace engine;
