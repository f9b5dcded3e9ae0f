/*
 * Lists the fields of the layout components and registers those that can be created. Grid adds its
 * own to those of LayoutGroup; flow is not listed, as the constructor fixes it.
 */
#include "engine/canvas/Layout.h"

#include "engine/canvas/RectTransform.h"
#include "engine/fields/TextForms.h"
#include "engine/scene/ComponentType.h"

DEFINE_FIELDS(Padding, left, bottom, right, top)
DEFINE_FIELDS(LayoutGroup, padding, spacing, childAlignment, controlWidth, controlHeight, stretchWidth, stretchHeight)
DEFINE_FIELDS_FROM(Grid, LayoutGroup, columns, cellSize)
DEFINE_FIELDS(FitToContent, width, height, least, insideParent)
DEFINE_FIELDS(LayoutItem, width, height, stretch, ignored, window)
COMPONENT(Row)
COMPONENT(Column)
COMPONENT(Grid)
COMPONENT(FitToContent)
COMPONENT(LayoutItem)
