// For what waits aside, before its surface: see-through, but only the nearest surface shows.
#queue transparent

#pass Distance
#write none
#fragment
void main() {}

#pass Colour
#blend alpha
#depth test
