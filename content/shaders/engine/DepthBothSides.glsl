// For solid things when only their distance counts.
#write none
#cull off
#fragment
void main() {}
