/*
 * Constructor and destructor stand here because unique_ptr needs the complete Painted type to
 * delete it.
 */
#include "engine/canvas/Graphic.h"

#include "engine/canvas/RectTransform.h"
#include "engine/canvas/drawing/Painted.h"

Graphic::Graphic() : painted(std::make_unique<Painted>()) {}
Graphic::~Graphic() = default;

RectTransform& Graphic::rect() const { return *object().Get<RectTransform>(); }
