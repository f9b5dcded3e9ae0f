/*
 * Works out the contact area of an attachment point whenever its occupation is set, and the size
 * of its marker.
 */
#include "game/ships/parts/Magnet.h"

#include "engine/fields/TextForms.h"
#include "engine/math/Rotation.h"

DEFINE_FIELDS(Magnet, type, position, direction, shapeType, width_Radius, squareWidth)

void Magnet::SetOccupied(bool value) {
    occupied = value;
    occupiedArea =
        shapeType == MagnetShape::Circle ? width_Radius * width_Radius * float(pi) : squareWidth * squareWidth;
    occupiedAreaPos = position;
}

float Magnet::GetMarkerSize() const {
    const float size = shapeType == MagnetShape::Circle ? width_Radius : squareWidth * 0.7f;
    // NaN means no radius was given, and the marker then falls back to 0.5.
    return std::isnan(size) ? 0.5f : size;
}
